#include "menus/liveevents/Dialog_TakeoverEvent.h"
#include "core/logging/QVOutput.h"
#include "engine/device/Device.h"
#include "engine/graphics/assets/Texture.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Text.h"
#include "progress/liveevents/EventManager.h"
#include "progress/liveevents/dialogs/EventCountdown.h"
#include "shell/stacks/DialogStack.h"

REGISTER_TYPE(Dialog_TakeoverEvent);

void Dialog_TakeoverEvent::ShowEventDialog(EventData data) {
    if (IsEventDialogShowing()) DialogStack::CurrentDialog().As<Dialog_TakeoverEvent>()->ProvideContext(&data);
    else DialogStack::ShowDialog(TakeoverEventDialog, std::move(data));
}

bool Dialog_TakeoverEvent::IsEventDialogShowing() { return DialogStack::GetDialogShown() == TakeoverEventDialog; }

void Dialog_TakeoverEvent::BeforeShow(const std::any& parameters) {
    ProvideContext(std::any_cast<EventData>(&parameters));
}

void Dialog_TakeoverEvent::ProvideContext(const EventData* data) {
    m_eventData = data ? *data : EventData();
    m_eventToTrack = EventManager::GetEvent(m_eventData.m_eventId);
    if (m_eventToTrack) return SetState(m_eventData.m_stateToDisplay);
    QVOutput::LogError("Cannot refresh the event dialog due to missing event data.");
    Close();
}

void Dialog_TakeoverEvent::SetState(State state) {
    m_selectedState = state;
    const Ref<Object> current = m_stateRoots.at(std::size_t(state)).RootTransform;
    for (const StateRoot& root : m_stateRoots) root.RootTransform->SetActive(root.RootTransform == current);
    UpdateContents();
    UpdateTime();
}

void Dialog_TakeoverEvent::UpdateContents() {
    const EventData& data = m_eventData;
    if (m_takeoverContent) m_takeoverContent->SetActive(false);
    m_title->SetText(data.m_titleText);
    m_eventArt->SetTexture(data.m_background);
    m_keyArt->SetTexture(data.m_eventImage);
    if (data.m_eventImage) {
        Rectangle& frame = Rectangle::Of(*m_keyArt);
        const Vector2 size = data.m_eventImage->Size();
        frame.SetSize(Axis::Horizontal, frame.Height() * size.x / size.y);
    }

    m_comingSoonText->SetText(data.m_comingSoonText);
    m_winCharacterText->SetText(data.m_winCharacterText);

    m_progressTextWinCharacter->SetText(data.m_winCharacterText);
    m_progressTextCollectTokens->SetText(data.m_introText);
    m_progressGroup->SetActive(!data.m_progressString.empty());
    for (const Ref<Text> label : m_progressText) label->SetText(data.m_progressString);
    m_progressBar->SetFill(data.m_progressValue);
    m_progressCharacterToken->SetTexture(data.m_eventIcon);

    m_completedCharacterToken->SetTexture(data.m_eventIcon);
    m_completedTextUnlockedCharacter->SetText(data.m_completedText);
}

Routine Dialog_TakeoverEvent::KeepTime() {
    while (m_eventToTrack) {
        UpdateTime();
        co_await RealSeconds(m_updateTimeTick);
    }
}

void Dialog_TakeoverEvent::UpdateTime() {
    using enum TimeDisplay::DisplayType;
    if (!m_eventToTrack) return QVOutput::LogError("Attempting to update time without a valid event to track.");
    const TimeDisplay untilStart = EventCountdown(Minimal, m_eventToTrack->StartUtc());
    m_comingSoonTimeRemaining->SetText(untilStart.formattedTime);
    m_comingSoonTimeUnit->SetText(untilStart.unit);

    const TimeDisplay time = m_selectedState == State::ComingSoon ? EventCountdown(StartsIn, m_eventToTrack->StartUtc())
                                                                  : EventCountdown(TimeLeft, m_eventToTrack->EndUtc());
    m_progressTimeRemaining->SetText(time.formattedTime);
}

void Dialog_TakeoverEvent::Action_OpenWebView() {
    if (m_contentURL.empty()) return;
    if (const Result<> opened = Device::OpenAddress(m_contentURL); !opened) QVOutput::LogWarning(opened.error());
}
