#pragma once
#include "progress/liveevents/dialogs/ServerPrefabEventDialogState.h"
#include "shell/stacks/PrefabContentScreen.h"

class QVButton;

// The root of an event's template for dialogs and newsfeed articles. It has a part for each stage of the event, and
// shows one of them.
class DialogContent_ServerEventPrefab : public Component, public IPrefabContentInteractionHandler {
public:
    using DialogState = EventDialogState;
    using DialogContext = EventDialogContext;
    // The parameters of a Dialog_ServerEventPrefab.
    struct DialogContentData {
        EventDialogContext DialogContext;
        Ref<DialogContent_ServerEventPrefab> DialogEventPrefab;
    };

    bool CanShowDialogState(DialogState state) const { return bool(PartFor(state)); }
    void ActivateDialogState(const DialogContext& context);

    void SetCloseAction(Callback<void()> close) override { m_closeAction = close; }
    bool OnBackButton() override;
    void Action_Close() { m_closeAction(); }

private:
    Ref<ServerPrefabEventDialogState> PartFor(DialogState state) const;

    // All of these are optional.
    Ref<Text> m_dialogTitle;
    Ref<RawImage> m_dialogKeyArt, m_dialogBackground;
    Ref<ServerPrefabEventDialogStateComingSoon> m_comingSoonDialogState;
    Ref<ServerPrefabEventDialogStateStarted> m_startedDialogState;
    Ref<ServerPrefabEventDialogStateInProgress> m_inProgressDialogState;
    Ref<ServerPrefabEventDialogStateComplete> m_completedDialogState;
    Ref<ServerPrefabEventDialogStateFailed> m_failedDialogState;
    Ref<ServerPrefabEventDialogStateSharedContent> m_dialogSharedContent;
    Ref<QVButton> m_closeButton;

    Callback<void()> m_closeAction;
    DialogContext m_currentContext;

    DESCRIBE(DialogContent_ServerEventPrefab, Component, m_dialogTitle, m_dialogKeyArt, m_dialogBackground,
             m_comingSoonDialogState, m_startedDialogState, m_inProgressDialogState, m_completedDialogState,
             m_failedDialogState, m_dialogSharedContent, m_closeButton, Action_Close)
};
