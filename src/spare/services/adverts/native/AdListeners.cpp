/*
 * Turns text messages into typed calls on an ad controller. A listener is created below the advert
 * system's object or below another listener, and then needs Setup before messages can have an
 * effect. Each handler splits its text, checks the fields and calls the controller only if they
 * can be read. Provider listeners log an error when the controller is absent, while format
 * listeners drop the message silently.
 */
#include "spare/services/adverts/native/AdListeners.h"
#include "core/systems/ProcessManager.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "services/adverts/QVAdvertisement.h"
#include "services/adverts/providers/Utility.h"

namespace Quovell::Advertisement {

REGISTER_TYPE(AdListener);
REGISTER_TYPE(AdProviderListener);
REGISTER_TYPE(MediatedAdNetworkListener);
REGISTER_TYPE(AdFormatProviderListener);
REGISTER_TYPE(RewardedVideoProviderListener);

namespace {

constexpr char separator = '|';

// The three fields of a message about advert revenue. What `second` and `third` mean depends on the kind of message.
struct Earning {
    double revenue;
    std::string second, third;
};

// Returns nothing if the fields can't be split or the revenue isn't a finite number, so callers
// need just one test.
std::optional<Earning> ReadEarning(std::string_view text) {
    const auto fields = Utility::TryGetValues(text, 3, separator);
    if (!fields) return {};
    // Commas are removed before parsing: "1,234.5" is read as 1234.5.
    const std::optional revenue = ParseNumber<double>(ReplaceAll((*fields)[0], ",", ""));
    // Keeps infinity and NaN, which a floating-point parser may accept, out of the revenue passed
    // to controllers.
    if (!revenue || !std::isfinite(*revenue)) return {};
    return Earning{*revenue, (*fields)[1], (*fields)[2]};
}

}

void AdListener::SetController(Ref<IAdController> controller) {
    // The first controller stays in place. A null one is refused below and leaves the listener
    // free for a later, valid call.
    if (m_adController) Utility::LogError(m_adController->LogPrefix(), "The ad listener is already set.");
    else if (controller) m_adController = controller;
    else
        Utility::LogError(fmt::format("The ad listener {} can't be set with no ad controller.", GetType().ShortName()));
}

bool AdListener::IsSetup() const {
    if (!m_adController)
        Utility::LogError(fmt::format("The ad listener {} doesn't have an ad controller set.", GetType().ShortName()));
    return bool(m_adController);
}

// Null without an advert system. OnlyOneBelow and CreateBelow accept a null parent, so callers can
// chain these functions without tests.
Ref<Object> AdListener::Host() {
    const Ref<QVAdvertisement> adverts = ProcessManager::GetSystemSafe<QVAdvertisement>();
    return adverts ? &adverts->AdvertisementTransform() : nullptr;
}

Ref<Object> AdListener::OnlyOneBelow(Ref<Object> parent, const Type& type) {
    if (!parent) return {};
    auto found = parent->FindAllBelow<AdListener>();
    // IsA also accepts derived types, so a RewardedVideoProviderListener counts as an
    // AdFormatProviderListener. Objects marked to go are skipped, or a listener being replaced
    // would count beside its successor.
    std::erase_if(found, [&](Ref<AdListener> it) { return !it->GetType().IsA(type) || it->GetObject().MarkedToGo(); });
    // With two matches there is no way to tell which one is meant, so the result is null, as it is
    // with none.
    return found.size() == 1 ? &found.front()->GetObject() : nullptr;
}

AdListener* AdListener::CreateBelow(Ref<Object> parent, const Type& type) {
    // The new object is named after the type. The cast holds because Create accepts only types
    // derived from AdListener.
    return parent ? &static_cast<AdListener&>(Object::Make(std::string(type.ShortName()), parent).Add(type)) : nullptr;
}

void AdListener::Destroy(Ref<Object> listener) {
    if (listener) listener->Destroy();
}

void AdProviderListener::OnInitialisationFinished() {
    if (IsSetup()) Controller<IAdProviderController>()->InitialisationFinished();
}

void AdProviderListener::OnImpressionSuccess(std::string_view revenueNetworkCurrency) {
    if (!IsSetup()) return;
    // The controller takes the network first: "0.02|Name|USD" becomes ImpressionSuccess("Name",
    // 0.02, "USD").
    if (const std::optional earning = ReadEarning(revenueNetworkCurrency))
        Controller<IAdProviderController>()->ImpressionSuccess(earning->second, earning->revenue, earning->third);
}

void AdFormatProviderListener::OnShown() {
    if (Format()) Format()->Shown();
}

void AdFormatProviderListener::OnHidden() {
    if (Format()) Format()->Hidden();
}

void AdFormatProviderListener::OnClicked() {
    if (Format()) Format()->Clicked();
}

void AdFormatProviderListener::OnLoaded(std::string_view network) {
    // A network name made up of spaces is passed on as an empty one, so the controller has one
    // case to handle instead of two.
    if (Format()) Format()->Loaded(IsBlank(network) ? "" : network);
}

void AdFormatProviderListener::OnLoadFailed(std::string_view codeAndMessage) {
    const auto fields = Utility::TryGetValues(codeAndMessage, 2, separator);
    // The first field is the code and the second the message. If the text can't be split, the
    // controller isn't told of the failure.
    if (Format() && fields) Format()->LoadFailed((*fields)[0], (*fields)[1]);
}

void AdFormatProviderListener::OnError(std::string_view codeAndMessage) {
    const auto fields = Utility::TryGetValues(codeAndMessage, 2, separator);
    if (Format() && fields) Format()->Error((*fields)[0], (*fields)[1]);
}

void AdFormatProviderListener::OnRevenue(std::string_view revenuePrecisionNetwork) {
    const std::optional earning = ReadEarning(revenuePrecisionNetwork);
    // Here the fields keep their order: revenue, precision, network.
    if (Format() && earning) Format()->Revenue(earning->revenue, earning->second, earning->third);
}

void RewardedVideoProviderListener::OnReceivedReward(std::string_view isSuccess) {
    // Null if the controller is not one for rewarded videos; the message is then ignored.
    const auto video = Controller<IRewardedVideoProviderController>();
    if (!video) return;
    // Unreadable text is not taken as false: it is logged, and the controller gets no call.
    if (const std::optional watched = ParseNumber<bool>(isSuccess)) video->ReceivedReward(*watched);
    else
        Utility::LogError(Format()->LogPrefix(),
                          fmt::format("The isSuccessString {} can't be parsed into a boolean.", isSuccess));
}

}
