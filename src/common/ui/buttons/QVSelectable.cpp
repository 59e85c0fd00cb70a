/*
 * Combines pointer events, selection and permission into one SelectionState and passes it to
 * DoStateTransition. Events set a flag through Note, which derives a state from all the flags;
 * Evaluate then replaces it with Disabled if interaction isn't allowed. Changes of permission or
 * target go straight to Evaluate, which doesn't read the flags.
 */
#include "common/ui/buttons/QVSelectable.h"
#include "common/ui/buttons/QVSetPropertyUtility.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/pointers/PointerSystem.h"
#include <utility>

REGISTER_TYPE(QVSelectable);

void QVSelectable::SetInteractable(bool interactable) {
    if (QVSetPropertyUtility::SetStruct(m_interactable, interactable)) Evaluate();
}

void QVSelectable::SetTargetTransform(Ref<Object> target) {
    if (QVSetPropertyUtility::SetClass(m_targetTransform, target)) Evaluate();
}

void QVSelectable::Select() { PointerSystem::Select(GetObject()); }

PointerEvents QVSelectable::Handles() const {
    return PointerEvents::Hover | PointerEvents::Press | PointerEvents::Selection;
}

void QVSelectable::OnPointerDown(const PointerEvent& event) {
    if (IsInteractable()) Select();
    Note(m_isPointerDown, true, event);
}

void QVSelectable::OnCanvasGroupChanged() {
    const bool allowed = CanvasGroup::EffectOn(GetObject()).interactable;
    if (std::exchange(m_groupsAllowInteraction, allowed) != allowed) Evaluate();
}

void QVSelectable::OnEnable() {
    // Must be read before Evaluate, which depends on it through IsInteractable.
    m_groupsAllowInteraction = CanvasGroup::EffectOn(GetObject()).interactable;
    Evaluate();
}

void QVSelectable::OnDisable() {
    // Otherwise old flags would count when the first event after enabling derives a state.
    m_isPointerInside = m_isPointerDown = m_hasSelection = false;
    if (m_currentSelectionState != SelectionState::Pressed) return;
    m_currentSelectionState = SelectionState::Normal;
    TargetTransform().SetLocalScale(Vector3(1));
}

void QVSelectable::Note(bool& flag, bool value, const PointerEvent& event) {
    flag = value;
    EvaluateAndTransitionToSelectionState(event);
}

void QVSelectable::EvaluateAndTransitionToSelectionState(const PointerEvent& event) {
    if (!Active()) return;
    m_previousSelectionState = std::exchange(m_currentSelectionState, StateByPointer(event));
    Evaluate();
}

QVSelectable::SelectionState QVSelectable::StateByPointer(const PointerEvent& event) const {
    if (m_isPointerInside && m_isPointerDown) return SelectionState::Pressed;
    // A finger that has pressed another element doesn't highlight this one.
    const bool isMine = event.pressTarget ? event.pressTarget == Ref(GetObject()) : m_isPointerInside;
    // If the finger presses this element and slides off, m_isPointerDown keeps it Highlighted;
    // sliding back makes it Pressed again.
    const bool highlighted = m_hasSelection || (isMine && (m_isPointerInside || m_isPointerDown));
    return highlighted ? SelectionState::Highlighted : SelectionState::Normal;
}

void QVSelectable::Evaluate() {
    // When interaction is allowed again, the state becomes Normal, and stays so until the next
    // event derives it from the flags.
    if (Active() && !IsInteractable()) m_currentSelectionState = SelectionState::Disabled;
    else if (m_currentSelectionState == SelectionState::Disabled)
        m_previousSelectionState = std::exchange(m_currentSelectionState, SelectionState::Normal);
    DoStateTransition(m_currentSelectionState);
}
