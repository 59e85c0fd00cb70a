#pragma once
#include "engine/graphics/renderers/DrawList.h"
#include "engine/scene/Component.h"

namespace engine {

// A component that is seen. While it is active it is asked for its draws by every view that shows it, and only in
// frames that are drawn. A subclass that overrides OnEnable or OnDisable calls these too.
class Drawable : public Component {
public:
    static std::span<Drawable* const> AllActive();

    // By default those cameras whose mask has its object's layer. None stands for the last pass, over the screen.
    virtual bool IsShownBy(const Camera* camera) const;
    // It may refill its meshes here, but must not switch or destroy anything.
    virtual void AddDraws(DrawList& list) = 0;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    std::size_t m_listIndex = 0;

    DESCRIBE(Drawable, Component)
};

// A canvas, as the renderers below it see it: they are drawn right above it.
class SortingHost {
public:
    virtual Sorting HostSorting() const = 0;
    virtual bool ShowsGuests(const Camera* camera) const = 0; // it is switched on, and this is its camera

protected:
    ~SortingHost() = default;
};

}
