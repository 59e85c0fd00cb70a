#pragma once
#include "core/Engine.h"
#include "engine/ui/UiComponent.h"

namespace engine {
class Image;
class Text;
}

// The picture and amount of a reward, and the point from which its particles fly: the middle of its upper edge.
class RewardIcon : public UiComponent {
public:
    Ref<Image> Prize() const { return m_prize; }
    Ref<Text> GetText() const { return m_text; }

    // Notes the point anew, after the icon has been placed.
    virtual void Reset();
    Vector2 EmitPosition() const { return m_emitPosition; } // in the world

protected:
    Vector3 m_emitPosition;

private:
    Ref<Image> m_prize;
    Ref<Text> m_text;

    DESCRIBE(RewardIcon, UiComponent, m_prize, m_text)
};
