#pragma once
#include "shell/stacks/DialogRoot.h"

namespace engine {
class InputField;
class Text;
}
class DialogContent_VriskServerSelectionEntry;

// Lists the game servers, and shows the stored account for the selected server. The selection is saved, but has no
// effect on the connection.
class Dialog_DebugVriskServerLogin : public DialogRoot {
public:
    using Entry = DialogContent_VriskServerSelectionEntry;
    static constexpr std::string_view dialog_identifier = "Debug Vrisk Login Dialog",
                                      saved_server_url = "DEV_SAVED_SERVER_URL";
    static constexpr float automatic_login_timer = 10;

    static bool Display(); // opens this dialog; returns false if there are no game servers to list

    void Action_OnVriskServerClicked(Ref<Entry> entry);
    void Action_OnVriskDebugAccountChanged(std::string account);
    void Action_OnVriskLoginClicked();

protected:
    void AfterShow(const std::any&) override { GeneratingServerList(); }
    void BeforeHide() override { CleanupAvailableServerButtons(); }

private:
    void GeneratingServerList();
    void CleanupAvailableServerButtons();
    void SetInitialSelection();
    Routine CountDown();
    void UpdateCountdownTimer(float seconds);

    Ref<Object> m_contentParent;
    Ref<Entry> m_entryTemplate; // inactive; copied for each server
    Ref<Text> m_countdownSubtitle;
    Ref<InputField> m_inputField;

    std::vector<Ref<Entry>> m_availableServers;
    Ref<Entry> m_selectedServer;
    std::string m_selectedAccountId;
    float m_currentCountdown = 0;

    DESCRIBE(Dialog_DebugVriskServerLogin, DialogRoot, m_contentParent, m_entryTemplate, m_countdownSubtitle,
             m_inputField, Action_OnVriskServerClicked, Action_OnVriskDebugAccountChanged, Action_OnVriskLoginClicked)
};
