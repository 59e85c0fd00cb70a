#pragma once
#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

// Keeps the content of a screen clear of the notch and the advert banner. Every screen has one of these.
class SetCanvasBounds : public UiComponent {
public:
    struct Offsets {
        float top = 0, bottom = 0, left = 0, right = 0;
    };

    // Base class of objects that reserve free space at the edges of all screens, for example for an advert banner.
    class ICanvasBoundsHandler {
    public:
        // Raise this event to reserve space at the edges of all screens, in pixels. An edge that already has more space
        // doesn't change.
        Listeners<Offsets> OnCanvasBoundsChanged;
        // Raise this event to remove all space that was reserved at the edges of the screens.
        Listeners<> OnRestoreInitialCanvasBounds;
    };

    static void SetCanvasBoundHandler(ICanvasBoundsHandler& handler);

    void SetSafeArea();
    Offsets GetSafeAreaOffsets() const; // distances from the edges of the parent object, in canvas units
    // Moves the content away from the notches at the top and the bottom. Does not keep the whole safe distance: only
    // 75% at the top and 39% at the bottom.
    void SetOffsets();

protected:
    void OnStart() override;

private:
    float m_topOffset = 0, m_bottomOffset = 0, m_leftOffset = 0, m_rightOffset = 0; // pixels

    DESCRIBE(SetCanvasBounds, UiComponent, m_topOffset, m_bottomOffset, m_leftOffset, m_rightOffset, SetOffsets)
};
