// What a component hands to its callbacks. It belongs to whoever set it; the component writes into it what has happened,
// and that stays there until it happens again.
#pragma once
#include "Event.h"
#include <functional>
#include <memory>
#include <optional>
#include <vector>

class cKivoComponent;
class rdrKivoBase;

// Base of all row records: what one renderer of a list shows.
struct rKivoBase {
    virtual ~rKivoBase() = default;
};
using cKivoRow = std::shared_ptr<rKivoBase>;
using cKivoRows = std::shared_ptr<std::vector<cKivoRow>>;       // shared: a grid sorts and extends its owner's own list

struct cComponentData {
    std::optional<ui::Event> Event;                     // of the pointer; none where a toggle changes. Its target is not kept
    ui::Weak<cKivoComponent> ObjectClicked, ObjectMouseOver;
    bool Active = true;                                 // a toggle's new state
    int ButtonIndex = 0;                                // among its like: of a tab in its row

    cKivoRow Data;                                      // of a renderer in a list: what it shows, where, and itself
    int GridIndex = 0;
    rdrKivoBase* RendererInstance = nullptr;
    template <class Row> std::shared_ptr<Row> As() const { return std::dynamic_pointer_cast<Row>(Data); }
};
using cKivoCB = std::function<void(cComponentData&)>;
