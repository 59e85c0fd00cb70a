#pragma once
#include "core/Engine.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UiComponent.h"
#include "engine/ui/pointers/PointerHandler.h"

// The base of all that the player presses. From its own flag, the canvas groups above it and the finger it works out
// one of four states, and hands that to its subclass.
class QVSelectable : public UiComponent, public PointerHandler, public CanvasGroupWatcher {
public:
    ENUMERATION(SelectionState, Normal, Highlighted, Pressed, Disabled)

    bool Interactable() const { return m_interactable; } // its own flag
    void SetInteractable(bool interactable);
    virtual bool IsInteractable() const { return m_interactable && m_groupsAllowInteraction; }
    virtual bool IsAnimatable() const { return m_animatable; }

    // What subclasses scale and move.
    Object& TargetTransform() const { return m_targetTransform ? *m_targetTransform : GetObject(); }
    void SetTargetTransform(Ref<Object> target);

    SelectionState CurrentSelectionState() const { return m_currentSelectionState; }
    SelectionState PreviousSelectionState() const { return m_previousSelectionState; }
    void Select();

    PointerEvents Handles() const override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent&) override { Note(m_isPointerDown, false); }
    void OnPointerEnter(const PointerEvent&) override { Note(m_isPointerInside, true); }
    void OnPointerExit(const PointerEvent&) override { Note(m_isPointerInside, false); }
    void OnSelect(const PointerEvent&) override { Note(m_hasSelection, true); }
    void OnDeselect(const PointerEvent&) override { Note(m_hasSelection, false); }
    void OnCanvasGroupChanged() override;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnValuesWritten() override { Evaluate(); }

    // At every evaluation, also when the state has stayed the same.
    virtual void DoStateTransition(SelectionState) {}
    void EvaluateAndTransitionToSelectionState();

private:
    void Note(bool& flag, bool value);
    SelectionState StateByPointer() const;
    void Evaluate();

    // Authored
    bool m_interactable = true, m_animatable = true;
    Ref<Object> m_targetTransform;

    bool m_groupsAllowInteraction = true;
    bool m_isPointerInside = false, m_isPointerDown = false, m_hasSelection = false;
    SelectionState m_currentSelectionState = SelectionState::Disabled;
    SelectionState m_previousSelectionState = SelectionState::Disabled;

    DESCRIBE(QVSelectable, UiComponent, m_interactable, m_animatable, m_targetTransform, SetInteractable)
};
