/*
 * Simulates the offerwall service from the values in `service`. Calls that have a result pass it
 * to ServiceCalls::Answer with the matching callback, while the settings, ShowContent and
 * SpendCurrency are recorded through ServiceCalls::Record. RequestContent puts a placement in
 * m_loaded and ShowContent takes it out again.
 */
#include "spare/services/adverts/offerwall/OfferwallSdk.h"
#include "engine/text/Numbers.h"
#include "services/platform/ServiceCalls.h"

namespace {

constexpr std::string_view notConnected = "not connected";

void Record(std::string_view call, std::string_view value) {
    ServiceCalls::Record(fmt::format("Offerwall.{}", call), {{"value", value}});
}

}

void OfferwallSdk::SetDebugEnabled(bool enabled) { Record("SetDebugEnabled", ToText(enabled)); }
void OfferwallSdk::SubjectToGDPR(bool isSubject) { Record("SubjectToGDPR", ToText(isSubject)); }
void OfferwallSdk::SetUserConsent(Text consent) { Record("SetUserConsent", consent); }
void OfferwallSdk::BelowConsentAge(bool isBelow) { Record("BelowConsentAge", ToText(isBelow)); }

void OfferwallSdk::Connect(Text) {
    ServiceCalls::Record("Offerwall.Connect"); // without the service key, which is secret
    // Reads IsConnected() when the answer runs, not when Connect is called. Connect itself never
    // changes service.isConnected.
    ServiceCalls::Answer(*this, [this] { IsConnected() ? OnConnectSuccess() : OnConnectFailure(); });
}

void OfferwallSdk::RequestContent(Text placement) {
    // Tested before the offers, so an unconnected service reports "not connected" even for an
    // unknown placement.
    if (!IsConnected()) return ServiceCalls::Answer(OnRequestFailure, placement, notConnected);
    if (!service.offers.contains(placement)) return ServiceCalls::Answer(OnRequestFailure, placement, "no content");
    // Done before the answer, so that IsContentAvailable() is already true for a listener of
    // OnContentReady. Requesting a loaded placement again leaves the set as it is.
    m_loaded.emplace(placement);
    ServiceCalls::Answer(OnContentReady, placement);
}

void OfferwallSdk::ShowContent(Text placement) {
    Record("ShowContent", placement);
    // Content counts as loaded for one showing only; after that it must be requested again.
    m_loaded.erase(std::string(placement));
    ServiceCalls::Answer(OnContentDismiss, placement);
}

void OfferwallSdk::GetCurrencyBalance() {
    if (IsConnected()) ServiceCalls::Answer(OnCurrencyBalance, service.currency, service.balance);
    else ServiceCalls::Answer(OnCurrencyBalanceFailure, notConnected);
}

void OfferwallSdk::SpendCurrency(int amount) {
    Record("SpendCurrency", ToText(amount));
    // Limits the spending to what is there: with a balance of 30, spending 50 takes 30 and leaves
    // 0.
    service.balance -= std::min(amount, service.balance);
}
