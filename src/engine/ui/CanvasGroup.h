#pragma once
#include "engine/scene/Object.h"

namespace engine {

// Base of components that react when a CanvasGroup on or above their object changes. Only active components are called,
// immediately after the change.
class CanvasGroupWatcher {
public:
    virtual void OnCanvasGroupChanged() = 0;

protected:
    ~CanvasGroupWatcher() = default;
};

// Fades its object and all objects below it in the hierarchy. Can also disable the buttons there, or let touches pass
// through. Has no effect while it is disabled.
class CanvasGroup final : public Component {
public:
    // The combined opacity and touch settings of the CanvasGroups on an object and its parents.
    struct Effect {
        float alpha = 1;
        bool interactable = true, blocksTouches = true;
    };
    static Effect EffectOn(const Object& object);
    Effect Within(Effect above) const;

    float Alpha() const { return m_alpha; }
    void SetAlpha(float alpha);
    // Returns false if the group disables the buttons on its object and the object's children.
    bool Interactable() const { return m_interactable; }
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
