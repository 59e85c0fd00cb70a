#include "run/tutorial/HudContent_TutorialGestures.h"
#include "common/events/EventDispatch.h"
#include "common/localisation/StringTable.h"
#include "shell/stacks/OverlaySystem.h"

REGISTER_TYPE(HudContent_TutorialGestures);

void HudContent_TutorialGestures::OnEnable() {
    using Self = HudContent_TutorialGestures;
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("TutorialStrafeBegin", &Self::Event_TutorialStrafeBegin);
    listen("TutorialJumpBegin", &Self::Event_TutorialJumpBegin);
    listen("TutorialRollBegin", &Self::Event_TutorialRollBegin);
    listen("TutorialAttackBegin", &Self::Event_TutorialAttackBegin);
    listen("TutorialGestureComplete", &Self::Event_TutorialGestureComplete);
    listen("TutorialCelebrateAnimal", &Self::PopOutActivePanel);
    listen("TutorialAnimal", &Self::Event_TutorialAnimal);
    listen("AnimalTutorialFinished", &Self::Event_AnimalTutorialFinished);
    listen("TutorialSnapfinJump", &Self::Event_TutorialSnapfinJump);
    listen("TutorialSnapfinTapBegin", &Self::Event_TutorialSnapfinTapBegin);
    listen("TutorialSnapfinTapEnd", &Self::Event_TutorialSnapfinTapEnd);
    listen("TutorialCollectRings", &Self::Event_TutorialCollectRings);
    listen("TutorialPressToVrisk", &Self::Event_TutorialPressToVrisk);
    listen("TutorialBankRings", &Self::Event_TutorialBankRings);
    listen("TutorialComplete", &Self::Event_TutorialComplete);
    listen("PauseGameState", &Self::Event_PauseGameState);
    listen("TutorialDisabled", &Self::Event_TutorialDisabled);
}

void HudContent_TutorialGestures::OnDisable() {
    EventDispatch::UnregisterAllInterest(this);
    HideLessons();
    if (m_tutorialAnimal) m_tutorialAnimal->GetObject().SetActive(false);
}

// Removes all lessons at once, also those whose exit animation is still playing.
void HudContent_TutorialGestures::HideLessons() {
    m_activeDisplay = nullptr;
    for (const Panel panel : {m_swipeLeft, m_swipeJump, m_swipeRoll, m_snapfinJump, m_snapfinTap, m_collectRings,
                              m_pressToVrisk, m_tutorialComplete})
        if (panel) panel->GetObject().SetActive(false);
}

void HudContent_TutorialGestures::Show(Panel panel) {
    if (panel == m_activeDisplay) return;
    HideLessons();
    m_activeDisplay = panel;
    panel->Pop();
}

void HudContent_TutorialGestures::Show(Panel panel, std::string& instruction, Strings text) {
    m_activeDisplay = nullptr; // the panel pops in again, even if it only gets a new text
    instruction = StringTable::GetString(text);
    Show(panel);
}

void HudContent_TutorialGestures::PopOutActivePanel() {
    if (const Panel panel = std::exchange(m_activeDisplay, nullptr)) panel->UnPop();
}

// Removes the current tutorial panel when the runner has passed an obstacle. The panel m_snapfinTap stays until another
// event removes it.
void HudContent_TutorialGestures::Event_TutorialGestureComplete() {
    if (m_activeDisplay != m_snapfinTap) PopOutActivePanel();
}

void HudContent_TutorialGestures::Event_TutorialSnapfinTapEnd() {
    if (m_activeDisplay == m_snapfinTap) PopOutActivePanel();
}

void HudContent_TutorialGestures::Event_PauseGameState(bool paused) {
    if (m_activeDisplay) m_activeDisplay->GetObject().SetActive(!paused);
}

void HudContent_TutorialGestures::Event_TutorialDisabled() { OverlaySystem::Instance().HideOverlay(OverlayID); }
