#pragma once
#include "shell/stacks/DialogRoot.h"

namespace engine {
class Image;
class RawImage;
class Text;
class Texture;
}
namespace ZoltVrisk::Server {
class Event;
}

// The game's own dialog for the stages of a live event. The event only provides pictures and texts.
class Dialog_TakeoverEvent : public DialogRoot {
public:
    static constexpr std::string_view TakeoverEventDialog = "Takeover Event Dialog";

    ENUMERATION(State, ComingSoon, Started, InProgress, Completed)

    struct StateRoot {
        std::string Name;
        Ref<Object> RootTransform;

        DESCRIBE(StateRoot, void, Name, RootTransform)
    };
    struct EventData {
        std::string m_eventId; // the event's UniqueId()
        State m_stateToDisplay = State::ComingSoon;
        Ref<Texture> m_background, m_eventImage, m_eventIcon;
        std::string m_titleText, m_winCharacterText, m_comingSoonText, m_introText, m_completedText;
        float m_progressValue = 0;
        std::string m_progressString; // empty if the event has no progress to count
        Callback<void()> m_onHideComplete;
        std::shared_ptr<const void> m_bundleHold; // keeps the pictures loaded if the event closes before the dialog
    };

    // If the dialog is already shown, replaces its content with the new data.
    static void ShowEventDialog(EventData data);
    static bool IsEventDialogShowing();

    void SetState(State state);
    void Action_OpenWebView();

protected:
    void BeforeShow(const std::any& parameters) override;
    void AfterShow(const std::any&) override { StartWhileShown(KeepTime()); }
    void AfterHide() override { std::exchange(m_eventData, {}).m_onHideComplete(); }

private:
    void ProvideContext(const EventData* data);
    void UpdateContents();
    void UpdateTime();
    Routine KeepTime();

    std::vector<StateRoot> m_stateRoots; // indexed by State; several states may share an object
    Ref<Text> m_title;
    Ref<RawImage> m_eventArt, m_keyArt;
    Ref<Object> m_takeoverContent; // placeholder that is hidden as soon as the dialog shows an event; may be null
    Ref<Text> m_comingSoonTimeRemaining, m_comingSoonTimeUnit, m_comingSoonText, m_winCharacterText;
    Ref<Object> m_progressGroup;
    std::vector<Ref<Text>> m_progressText;
    Ref<Image> m_progressBar;
    Ref<Text> m_progressTimeRemaining, m_progressTextCollectTokens, m_progressTextWinCharacter;
    Ref<RawImage> m_progressCharacterToken, m_completedCharacterToken;
    Ref<Text> m_completedTextUnlockedCharacter;
    std::string m_contentURL;
    float m_updateTimeTick = 5;

    State m_selectedState = State::ComingSoon;
    EventData m_eventData;
    Ref<ZoltVrisk::Server::Event> m_eventToTrack;

    DESCRIBE(Dialog_TakeoverEvent, DialogRoot, m_stateRoots, m_title, m_eventArt, m_keyArt, m_takeoverContent,
             m_comingSoonTimeRemaining, m_comingSoonTimeUnit, m_comingSoonText, m_winCharacterText, m_progressGroup,
             m_progressText, m_progressBar, m_progressTimeRemaining, m_progressTextCollectTokens,
             m_progressTextWinCharacter, m_progressCharacterToken, m_completedCharacterToken,
             m_completedTextUnlockedCharacter, m_contentURL, m_updateTimeTick, Action_OpenWebView)
};
