#pragma once
#include "core/Engine.h"
#include "engine/ui/Image.h"

// Shows a dial for each power-up that is running, with the time that it has left. Lives on the HUD.
class HudContent_PickupTimers : public Component {
protected:
    void OnUpdate() override;

private:
    struct Dial {
        Ref<Object> root;
        Ref<Image> fill;

        void Show(float timeShare) const;
        DESCRIBE(Dial, void, root, fill)
    };

    Dial m_magnet, m_shield, m_doubleScore; // authored

    DESCRIBE(HudContent_PickupTimers, Component, m_magnet, m_shield, m_doubleScore)
};
