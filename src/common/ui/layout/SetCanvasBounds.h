#pragma once
#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

// Keeps the safe zone of a screen clear of the notch and of the advert banner. There is one on every screen, so they
// are told when the room changes, and take no step in a frame.
class SetCanvasBounds : public UiComponent {
public:
    struct Offsets {
        float top = 0, bottom = 0, left = 0, right = 0;
    };

    // Whoever asks all screens for room, in pixels. Requests only grow until the bounds are restored.
    class ICanvasBoundsHandler {
    public:
        Listeners<Offsets> OnCanvasBoundsChanged;
        Listeners<> OnRestoreInitialCanvasBounds;
    };

    static void SetCanvasBoundHandler(ICanvasBoundsHandler& handler);

    void SetSafeArea();
    Offsets GetSafeAreaOffsets() const; // within its parent, in canvas units
    // Takes its own insets from the device's safe area, of which the interface may use a part.
    void SetOffsets();

protected:
    void OnStart() override;

private:
    float m_topOffset = 0, m_bottomOffset = 0, m_leftOffset = 0, m_rightOffset = 0; // pixels

    DESCRIBE(SetCanvasBounds, UiComponent, m_topOffset, m_bottomOffset, m_leftOffset, m_rightOffset, SetOffsets)
};
