#pragma once
#include <cstddef>
#include <cstdint>

namespace ui {

// Takes memory for pictures, and touches it beside the game's own thread. The first touch of new memory costs more than drawing
// on it, so a screen that comes up with many pictures at once would stand still. Without this they live on the heap, as all
// that finds no place here.
void ReservePixels();

// The allocator of a picture's pixels. What one gives back, the next one of about its size takes.
struct PixelAllocator {
    using value_type = std::uint32_t;
    template<class> struct rebind { using other = PixelAllocator; };
    std::uint32_t* allocate(std::size_t count);
    void deallocate(std::uint32_t* pixels, std::size_t count);
    bool operator==(const PixelAllocator&) const = default;
};

}
