#pragma once
#include "core/Engine.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/UiComponent.h"
#include "engine/ui/pointers/PointerHandler.h"

// Base class of everything that the player can press. Determines the SelectionState, such as Pressed or Disabled, and
// passes it to the subclass.
class QVSelectable : public UiComponent, public PointerHandler, public CanvasGroupWatcher {
public:
    ENUMERATION(SelectionState, Normal, Highlighted, Pressed, Disabled)

    bool Interactable() const { return m_interactable; } // ignores all canvas groups, unlike IsInteractable
    void SetInteractable(bool interactable);
    virtual bool IsInteractable() const { return m_interactable && m_groupsAllowInteraction; }
    virtual bool IsAnimatable() const { return m_animatable; }

    // Returns the object that is scaled and moved by the subclasses.
    Object& TargetTransform() const { return m_targetTransform ? *m_targetTransform : GetObject(); }
    void SetTargetTransform(Ref<Object> target);

    SelectionState CurrentSelectionState() const { return m_currentSelectionState; }
    SelectionState PreviousSelectionState() const { return m_previousSelectionState; }
    void Select();

    PointerEvents Handles() const override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override { Note(m_isPointerDown, false, event); }
    void OnPointerEnter(const PointerEvent& event) override { Note(m_isPointerInside, true, event); }
    void OnPointerExit(const PointerEvent& event) override { Note(m_isPointerInside, false, event); }
    void OnSelect(const PointerEvent& event) override { Note(m_hasSelection, true, event); }
    void OnDeselect(const PointerEvent& event) override { Note(m_hasSelection, false, event); }
    void OnCanvasGroupChanged() override;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnValuesWritten() override { Evaluate(); }

    // Subclasses override this function to show the given state. It may be called several times with the same state.
    virtual void DoStateTransition(SelectionState) {}
    void EvaluateAndTransitionToSelectionState(const PointerEvent& event);

private:
    void Note(bool& flag, bool value, const PointerEvent& event);
    SelectionState StateByPointer(const PointerEvent& event) const;
    void Evaluate();

    bool m_interactable = true, m_animatable = true;
    Ref<Object> m_targetTransform;

    bool m_groupsAllowInteraction = true;
    bool m_isPointerInside = false, m_isPointerDown = false, m_hasSelection = false;
    SelectionState m_currentSelectionState = SelectionState::Disabled;
    SelectionState m_previousSelectionState = SelectionState::Disabled;

    DESCRIBE(QVSelectable, UiComponent, m_interactable, m_animatable, m_targetTransform, SetInteractable)
};
