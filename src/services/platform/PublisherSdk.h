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

    // From its configuration. The first two are whole numbers.
    static const std::string& AppId();
    static const std::string& PlatformId();
    static const std::string& ChannelId();
    static const std::string& AppKey(); // a secret: never log it

    static bool HasExitDialog();
    static void ShowExitDialog();
    // What the SDK does when the player wants to leave: it counts as the back key.
    static void RequestExit();

    // Each is a panel of text; without a window the call is only recorded.
    ENUMERATION(Document, EULA, PRIVACY_POLICY, THIRD_INFORMATION = 4, APP_INFORMATION)
    static void ShowDocument(Document document);
    static void ShowPermissions();

    // Into the log, if the settings say so.
    static void DebugLog(std::string_view text);

private:
    static void CompleteLogin();
    static void CompleteLogout();

    LoginCallbacks m_callbacks;
    bool m_loginCompleted = false;
};
