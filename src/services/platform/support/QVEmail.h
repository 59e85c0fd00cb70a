#pragma once
#include "core/Engine.h"

class QVButton;
class QVEmailContent;

// A button that opens the player's mail program with a prepared message.
class QVEmail : public Component {
public:
    void Action_SendEmail(); // logs in first, so that the mail names the right account
    void SendEmail() const;  // at once

private:
    Routine LogInAndSend();

    // Authored
    Ref<QVButton> m_button;
    Ref<QVEmailContent> m_emailContent;
    Ref<Object> m_noInternetObject; // shown in place of a mail that needs the server; may be none

    Ref<Running> m_authenticateCoroutine;

    DESCRIBE(QVEmail, Component, m_button, m_emailContent, m_noInternetObject, Action_SendEmail, SendEmail)
};
