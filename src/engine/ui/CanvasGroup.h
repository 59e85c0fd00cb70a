#pragma once
#include "engine/scene/Object.h"

namespace engine {

// For active components that want to hear at once when a canvas group on their object or above it has changed.
class CanvasGroupWatcher {
public:
    virtual void OnCanvasGroupChanged() = 0;

protected:
    ~CanvasGroupWatcher() = default;
};

// Fades everything on and below its object, or lets touches pass through it. Switched off, it does neither.
class CanvasGroup final : public Component {
public:
    // What the groups on and above an object come to, up to one that ignores its parents.
    struct Effect {
        float alpha = 1;
        bool interactable = true, blocksTouches = true;
    };
    static Effect EffectOn(const Object& object);
    Effect Within(Effect above) const;

    float Alpha() const { return m_alpha; }
    void SetAlpha(float alpha);
    bool Interactable() const { return m_interactable; } // only stored, for buttons to read
    void SetInteractable(bool interactable) { Write(m_interactable, interactable); }
    bool BlocksTouches() const { return m_blocksTouches; }
    void SetBlocksTouches(bool blocks) { Write(m_blocksTouches, blocks); }

protected:
    void OnEnable() override { Changed(); }
    void OnDisable() override { Changed(); }
    void OnValuesWritten() override { Changed(); }

private:
    template <class T> void Write(T& field, T value) {
        if (std::exchange(field, value) != value) Changed();
    }
    void Changed();

    float m_alpha = 1;
    bool m_interactable = true, m_blocksTouches = true, m_ignoreParents = false;

    DESCRIBE(CanvasGroup, Component, m_alpha, m_interactable, m_blocksTouches, m_ignoreParents, SetAlpha)
};

}
