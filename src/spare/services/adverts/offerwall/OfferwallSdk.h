#pragma once
#include "core/Engine.h"

// The offerwall service's SDK, reached through Shared<OfferwallSdk>(). There is no such service: every attempt to
// connect fails, and nothing else is answered with success unless somebody plays the service by filling `service`.
class OfferwallSdk : public Tracked {
public:
    using Text = std::string_view;
    struct Service {
        bool isConnected = false;
        std::set<std::string, std::less<>> offers; // the placements for which it has content
        std::string currency;
        int balance = 0;
    };

    void SetDebugEnabled(bool enabled);
    void SubjectToGDPR(bool isSubject);
    void SetUserConsent(Text consent);
    void BelowConsentAge(bool isBelow);

    bool IsConnected() const { return service.isConnected; }
    void Connect(Text key);

    // Placements go by their names.
    void RequestContent(Text placement);
    bool IsContentAvailable(Text placement) const { return m_loaded.contains(placement); }
    bool IsContentReady(Text placement) const { return IsContentAvailable(placement); }
    void ShowContent(Text placement);

    void GetCurrencyBalance();
    void SpendCurrency(int amount);

    Callback<void()> OnConnectSuccess, OnConnectFailure;
    Callback<void(Text placement)> OnContentReady, OnContentDismiss;
    Callback<void(Text placement, Text error)> OnRequestFailure;
    Callback<void(Text currency, int amount)> OnCurrencyBalance;
    Callback<void(Text error)> OnCurrencyBalanceFailure;

    Service service;

private:
    std::set<std::string, std::less<>> m_loaded;
};
