#pragma once
#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

namespace engine {
class Image;
class Text;
}

// The picture and the amount of a reward. The reward's particles start at the middle of the icon's upper edge.
class RewardIcon : public UiComponent {
public:
    Ref<Image> Prize() const { return m_prize; }
    Ref<Text> GetText() const { return m_text; }

    // Calculates EmitPosition from the icon's place on the screen. Call this after the icon has been moved.
    virtual void Reset();
    Vector2 EmitPosition() const { return m_emitPosition; } // in world coordinates

protected:
    Vector3 m_emitPosition;

private:
    Ref<Image> m_prize;
    Ref<Text> m_text;

    DESCRIBE(RewardIcon, UiComponent, m_prize, m_text)
};
