#pragma once
#include "core/Engine.h"

// The publisher's SDK as the game sees it: login, exit and notch. It is played locally, as ServiceSettings say.
class PublisherSdk {
public:
    struct LoginCallbacks {
        Callback<void()> loginSuccess, logoutSuccess, loginError;
    };

    static void Initialise(const LoginCallbacks& callbacks) { Shared<PublisherSdk>().m_callbacks = callbacks; }
    static void ShowLogin();
    // What the player does in the SDK's own account screen.
    static void LogOut();
    static bool IsLoginCompleted() { return Shared<PublisherSdk>().m_loginCompleted; }
    static const std::string& OpenId();

    static bool HasExitDialog();
    static void ShowExitDialog();
    static void SetExitAction(Callback<void()> action) { Shared<PublisherSdk>().m_exitAction = action; }
    // What the SDK does when the player wants to leave.
    static void RequestExit();

    // Each is a page on the publisher's site.
    ENUMERATION(Document, EULA, PRIVACY_POLICY, THIRD_INFORMATION = 4, APP_INFORMATION)
    static void ShowDocument(Document document);
    static void ShowPermissions();

    static void SetAdPosition(std::string_view position); // for the next advert
    static void ReportEvent(int eventID, std::string_view reason);

    // What goes along with every event: since when the game has been played, and how far.
    struct Profile {
        int goldRings = 0, starRings = 0, level = 0;
    };
    static void CreateEventData(std::int64_t firstPlayed) { Shared<PublisherSdk>().m_firstPlayed = firstPlayed; }
    static void UpdateProfile(Profile profile) { Shared<PublisherSdk>().m_profile = profile; }
    static void ReportValues(int eventID, std::vector<std::pair<std::string, std::string>> values);

    static bool IsNotchScreen() { return NotchHeight() > 0; }
    static int NotchHeight(); // pixels

private:
    static void CompleteLogin();
    static void CompleteLogout();

    LoginCallbacks m_callbacks;
    Callback<void()> m_exitAction;
    bool m_loginCompleted = false;
    std::int64_t m_firstPlayed = 0; // Unix seconds
    Profile m_profile;
};
