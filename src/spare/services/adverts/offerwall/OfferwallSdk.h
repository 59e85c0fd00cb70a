#pragma once
#include "core/Engine.h"

// Stands in for the SDK of the offerwall service. All requests fail, unless a test simulates the service by filling in
// `service`. Use Shared<OfferwallSdk>().
class OfferwallSdk : public Tracked {
public:
    using Text = std::string_view;
    struct Service {
        bool isConnected = false;
        std::set<std::string, std::less<>> offers; // names of the placements for which there are offers
        std::string currency;
        int balance = 0;
    };

    void SetDebugEnabled(bool enabled);
    void SubjectToGDPR(bool isSubject);
    void SetUserConsent(Text consent);
    void BelowConsentAge(bool isBelow);

    bool IsConnected() const { return service.isConnected; }
    void Connect(Text key);

    // Loads the offers that the offerwall service stores under the name `placement`.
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
