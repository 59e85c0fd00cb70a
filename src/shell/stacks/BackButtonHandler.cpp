#include "shell/stacks/BackButtonHandler.h"
#include "core/systems/ProcessManager.h"
#include "engine/device/Input.h"

BackButtonHandler::BackButtonHandler() {
    ProcessManager::SubscribeToAction(this, SystemAction::Update, Bind<&BackButtonHandler::Update>(this));
    ProcessManager::SubscribeToAction(this, SystemAction::Shutdown, Bind<&BackButtonHandler::Shutdown>(this));
}

BackButtonHandler& BackButtonHandler::Instance() { return *ProcessManager::GetSystem<BackButtonHandler>(); }

void BackButtonHandler::Update() {
    if (Input::BackReleased()) BackToExit();
}

void BackButtonHandler::Shutdown() {
    m_backButtonRequirements.clear();
    m_backButtonListeners.clear();
    m_onBackButton.RemoveAll();
}

void BackButtonHandler::AddBackButtonListener(BackButtonListener listener, int priority) {
    m_backButtonListeners[priority].push_back(listener);
}

void BackButtonHandler::RemoveBackButtonListener(BackButtonListener listener, int priority) {
    std::vector<BackButtonListener>& listeners = m_backButtonListeners[priority];
    if (const auto found = std::ranges::find(listeners, listener); found != listeners.end()) listeners.erase(found);
}

void BackButtonHandler::AddBackButtonRequirement(Ref<IBackButtonRequirement> requirement) {
    m_backButtonRequirements.push_back(requirement);
}

void BackButtonHandler::RemoveBackButtonRequirement(Ref<IBackButtonRequirement> requirement) {
    std::erase(m_backButtonRequirements, requirement);
}

bool BackButtonHandler::CanProcessBackButton() const {
    return std::ranges::all_of(m_backButtonRequirements, [](auto it) { return !it || it->CanProcessBackButton(); });
}

void BackButtonHandler::BackToExit() {
    if (CanProcessBackButton()) ProcessBackButton();
}

void BackButtonHandler::ProcessBackButton() {
    OfferPress();
    m_onBackButton();
}

void BackButtonHandler::OfferPress() const {
    std::vector<BackButtonListener> waiting; // copied, because a listener may add or remove listeners
    for (const auto& [priority, listeners] : m_backButtonListeners)
        waiting.insert(waiting.end(), listeners.begin(), listeners.end());
    while (!waiting.empty() && waiting.back()() == BackButtonNotProcessed) waiting.pop_back();
}
