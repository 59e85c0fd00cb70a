#pragma once
#include "core/Engine.h"

// A mail that the game prepares for the player to send.
class QVEmailContent : public Asset {
public:
    virtual bool RequireServerConnection() const = 0;
    virtual std::string GetEmailAddress() const = 0;
    virtual std::string GetEmailSubject() const = 0;
    virtual std::string GetEmailBody() const = 0;

    std::string GetEmailString() const; // the whole mail as a "mailto:" address

    DESCRIBE(QVEmailContent, Asset)
};

// Asks customer support for help. Contains details of the account and the device.
class EmailCustomerSupport : public QVEmailContent {
public:
    bool RequireServerConnection() const override { return false; }
    std::string GetEmailAddress() const override;
    std::string GetEmailSubject() const override;
    std::string GetEmailBody() const override;

    DESCRIBE(EmailCustomerSupport, QVEmailContent)
};

// Asks customer support to delete the account. Needs a server connection, because only the server knows for sure which
// account it is.
class EmailDeleteDataSupport : public EmailCustomerSupport {
public:
    bool RequireServerConnection() const override { return true; }
    std::string GetEmailBody() const override;

    DESCRIBE(EmailDeleteDataSupport, EmailCustomerSupport)
};
