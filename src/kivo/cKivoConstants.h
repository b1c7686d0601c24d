// The toolkit's common values: alignments, the looks of a button's states, outlines, sounds.
#pragma once
#include "DrawCommand.h"
#include "Filter.h"
#include "cKivoSliceDefs.h"
#include <cstdint>
#include <functional>
#include <string_view>

enum class eKivoHAlign { LEFT, RIGHT, CENTER, NONE };
enum class eKivoVAlign { TOP, BOTTOM, CENTER, NONE };
enum class eKivoButtonState { NORMAL, HOVER, ACTIVE, DISABLED, INACTIVE };

// Colours of widgets are 0xRRGGBB. Whatever stands above that is ignored: they are opaque.
constexpr ui::Colour opaque(std::uint32_t colour) { return 0xFF000000 | colour; }

struct cKivoConstants {
    static constexpr std::uint32_t COLOR_BLACK = 0, COLOR_BROWN = 0x7F3300;
    static const ui::ColourTransform& ButtonColorTransforms(eKivoButtonState);
    static ui::Filter GetTextOutlineFilter(std::uint32_t colour = COLOR_BLACK, double size = 2);
    static ui::Filter DropShadow();                     // of buttons that stand on a picture

    static inline const cKivoNineSliceDef WindowBgNineSliceDef{"window_bg", {32, 42, 662, 500}};
    static inline const cKivoNineSliceDef FooterButtonGrayscaleNineSliceDef{"nine_slice_gray_button", {8, 9, 1, 1}};
    static inline const cKivoNineSliceDef TestButtonNineSliceDefNormal{"nine_slice_button_normal", {8, 9, 1, 1}};
    static inline const cKivoNineSliceDef TestButtonNineSliceDefHover{"nine_slice_button_hover", {8, 9, 1, 1}};
    static inline const cKivoThreeSliceDef ButtonNormalOutThreeSliceDef{"button_normal_out", 21};
    static inline const cKivoThreeSliceDef ButtonNormalInThreeSliceDef{"button_normal_in", 21};
    static inline const cKivoThreeSliceDef ButtonNormalInactiveThreeSliceDef{"button_normal_inactive", 21};
};

// Sounds by the id of their definition. The audio manager, once there is one, says how they are played.
struct cKivoSounds {
    static constexpr int NONE = -1, MOUSE_DEFAULT_CLICK = 0, MOUSE_DEFAULT_MOUSEOVER = 1;
    static inline std::function<void(int soundId)> Player;
    static void Play(int soundId) {
        if (soundId >= 0 && Player) Player(soundId);
    }
};
