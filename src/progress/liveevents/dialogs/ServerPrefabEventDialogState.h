#pragma once
#include "progress/liveevents/dialogs/EventDialogContext.h"

namespace engine {
class Image;
class RawImage;
class Text;
}

// The texts and pictures that a live event's dialog shows during one stage of the event. All are optional.
class ServerPrefabEventDialogState : public Component {
public:
    static constexpr float EventDialogRefreshTimeSeconds = 5;

    void InitialiseAndShow(const EventDialogContext& context);

protected:
    virtual void FillContent(const EventDialogContext& context) = 0;
    virtual void UpdateTimeBasedInformation() {}
    void OnUpdate() override;

private:
    float m_updateIntervalSeconds = 0;

    DESCRIBE(ServerPrefabEventDialogState, Component)
};

class ServerPrefabEventDialogStateComingSoon : public ServerPrefabEventDialogState {
    void FillContent(const EventDialogContext& context) override;
    void UpdateTimeBasedInformation() override;

    Ref<Text> m_comingSoonText, m_timeRemaining, m_timeUnit;

    DateTime m_eventStartTimeUTC;

    DESCRIBE(ServerPrefabEventDialogStateComingSoon, ServerPrefabEventDialogState, m_comingSoonText, m_timeRemaining,
             m_timeUnit)
};

class ServerPrefabEventDialogStateStarted : public ServerPrefabEventDialogState {
    void FillContent(const EventDialogContext& context) override;

    Ref<Text> m_startedText, m_description;

    DESCRIBE(ServerPrefabEventDialogStateStarted, ServerPrefabEventDialogState, m_startedText, m_description)
};

class ServerPrefabEventDialogStateInProgress : public ServerPrefabEventDialogState {
    void FillContent(const EventDialogContext& context) override;
    void UpdateTimeBasedInformation() override;

    Ref<Text> m_awardText, m_description, m_timeRemaining;
    Ref<Object> m_progressGroup; // hidden if there is no progress to show
    std::vector<Ref<Text>> m_progressText;
    Ref<Image> m_progressBar;
    Ref<RawImage> m_eventIcon;

    DateTime m_eventEndTimeUTC;

    DESCRIBE(ServerPrefabEventDialogStateInProgress, ServerPrefabEventDialogState, m_awardText, m_description,
             m_timeRemaining, m_progressGroup, m_progressText, m_progressBar, m_eventIcon)
};

class ServerPrefabEventDialogStateComplete : public ServerPrefabEventDialogState {
    void FillContent(const EventDialogContext& context) override;

    Ref<Text> m_completeText;
    Ref<RawImage> m_completeImage;

    DESCRIBE(ServerPrefabEventDialogStateComplete, ServerPrefabEventDialogState, m_completeText, m_completeImage)
};

class ServerPrefabEventDialogStateFailed : public ServerPrefabEventDialogState {
    void FillContent(const EventDialogContext& context) override;

    Ref<Text> m_failedText, m_eventName;
    Ref<RawImage> m_tokenImage;

    DESCRIBE(ServerPrefabEventDialogStateFailed, ServerPrefabEventDialogState, m_failedText, m_eventName, m_tokenImage)
};

// The part of a live event's dialog that is shown in every stage of the event. Its button opens the event's web page.
class ServerPrefabEventDialogStateSharedContent : public ServerPrefabEventDialogState {
public:
    void Action_OpenDialogURL();

private:
    void FillContent(const EventDialogContext& context) override { m_address = context.TakeoverButtonURL; }

    std::string m_address;

    DESCRIBE(ServerPrefabEventDialogStateSharedContent, ServerPrefabEventDialogState, Action_OpenDialogURL)
};
