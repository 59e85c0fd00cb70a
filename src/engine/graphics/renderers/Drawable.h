#pragma once
#include "engine/graphics/renderers/DrawList.h"
#include "engine/scene/Component.h"

namespace engine {

// Base of all visible components. In each drawn frame, AddDraws() is called once for every view that shows the
// component, such as a camera's view or a reflection.
// A subclass that overrides OnEnable or OnDisable must call the base class's version.
class Drawable : public Component {
public:
    static std::span<Drawable* const> AllActive();

    // Returns whether the camera shows the component. By default, the camera's culling mask decides. Null stands for
    // the last pass of a frame, which draws on top of all cameras.
    virtual bool IsShownBy(const Camera* camera) const;
    // Returns whether something opaque fills the screen, so that nothing below it can be seen.
    virtual bool FillsScreen() const { return false; }
    // May change the component's own meshes, but must not enable, disable or destroy anything.
    virtual void AddDraws(DrawList& list) = 0;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    std::size_t m_listIndex = 0;

    DESCRIBE(Drawable, Component)
};

// Tells the renderers below a canvas their drawing order, and which cameras show them. Canvas implements this class.
// The renderers can't use Canvas itself, because graphics code must not depend on UI code.
class SortingHost {
public:
    // Returns this canvas's place in the drawing order. Renderers below the canvas in the hierarchy are drawn
    // immediately after it, unless they have a sorting order of their own.
    virtual Sorting HostSorting() const = 0;
    // Returns the place in the drawing order for something downloaded whose sorting order counts from this canvas.
    virtual Sorting DownloadedSorting(int order) const = 0;
    // Returns whether `camera` draws this canvas and its guests: the renderers below the canvas in the hierarchy.
    virtual bool ShowsGuests(const Camera* camera) const = 0;

protected:
    ~SortingHost() = default;
};

}
