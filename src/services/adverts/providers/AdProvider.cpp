/*
 * Runs one advert provider and the handlers of the formats that the configuration assigns to it.
 * The constructor creates the handlers, and Initialise() starts them around the provider's own
 * initialisation. From then on, the settings decide which handlers are enabled, through
 * OnAdFormatEnableUpdated(). Deinitialise() takes this back but keeps the handlers, while
 * Shutdown() destroys them.
 */
#include "services/adverts/providers/AdProvider.h"
#include "services/adverts/AdCallback.h"
#include "services/adverts/AdSettings.h"
#include "services/adverts/configuration/AdConfiguration.h"
#include "services/adverts/providers/AdFormatProvider.h"
#include "services/adverts/providers/Utility.h"

namespace Quovell::Advertisement {

namespace {

AdProviderSetup SetUp(const AdProviderContext& context) {
    const Ref<AdProviderConfiguration> own = context.configuration.GetAdProviderConfiguration(context.type);
    // Both configurations may be null, so users of the setup must check them.
    return {context, own, own ? own->GetPlatformAdProviderConfiguration(context.platform) : nullptr};
}

}

AdProvider::AdProvider(const AdProviderContext& context, const FormatClasses& adFormatClassTypes,
                       const Type& gameDataType)
    : m_setup(SetUp(context)), m_gameData(context.gameData.GetGameData(gameDataType)) {
    for (const AdFormatType format : context.configuration.GetAdFormatTypesSupportedByAdProviderType(context.type)) {
        const auto found = adFormatClassTypes.find(format);
        if (found == adFormatClassTypes.end()) {
            Utility::LogError(
                AdProvider::LogPrefix(),
                fmt::format("This ad provider does not implement the ad format provider of type {}.", ToText(format)));
            break;
        }
        // Handlers keep a reference to m_setup, so this object must stay at its address as long as
        // they live.
        m_adFormatProviderHandlers.push_back(found->second(m_setup));
    }
}

AdProvider::~AdProvider() = default;

std::string AdProvider::LogPrefix() const { return Utility::LogPrefix(m_setup.type); }

// Unlike GetAdFormatProviderHandler(), logs nothing, because a settings change may concern a
// format that this provider doesn't handle.
AdFormatProvider* AdProvider::Find(AdFormatType format) const {
    const auto found = std::ranges::find(m_adFormatProviderHandlers, format, &AdFormatProvider::GetAdFormatType);
    return found == m_adFormatProviderHandlers.end() ? nullptr : found->get();
}

Ref<AdFormatProvider> AdProvider::GetAdFormatProviderHandler(AdFormatType format) const {
    AdFormatProvider* handler = Find(format);
    if (!handler)
        Utility::LogError(LogPrefix(),
                          fmt::format("There's no ad format provider handler of type {}.", ToText(format)));
    return handler;
}

Routine AdProvider::Initialise(PreConfig preConfig) {
    if (m_state != State::Created) {
        Utility::LogError(LogPrefix(), IsInitialised() ? "Ad provider is already initialised."
                                                       : "Ad provider is still initialising.");
        co_return;
    }
    // Set before the first co_await, so that a second call during the wait is rejected above.
    m_state = State::Initialising;
    for (const auto& handler : m_adFormatProviderHandlers) co_await handler->PreAdProviderInitialisation();
    co_await InternalInitialise(preConfig);
    for (const auto& handler : m_adFormatProviderHandlers) co_await handler->Initialise();

    m_setup.settings.OnAdFormatEnableUpdated += Bind<&AdProvider::OnAdFormatEnableUpdated>(this);
    // Applies the current settings once to each handler. This also catches changes made during the
    // waits above, when this provider was not listening yet.
    for (const auto& handler : m_adFormatProviderHandlers) OnAdFormatEnableUpdated(handler->GetAdFormatType());
}

void AdProvider::OnAdFormatEnableUpdated(AdFormatType format) {
    const bool isAllowed = m_setup.settings.IsAdFormatEnabled(format);
    // Acts only on a difference, so repeated notifications don't enable a handler twice. A handler
    // that lacks its game data stays disabled and is simply tried again next time.
    if (AdFormatProvider* handler = Find(format); handler && handler->IsEnabled() != isAllowed)
        isAllowed ? handler->Enable() : handler->Disable();
    // Called for each notification, even if there is no handler or nothing changed.
    InternalOnAdFormatEnableUpdate(format);
}

void AdProvider::ImpressionSuccess(Text monetizationNetwork, double eventRevenue, Text revenueCurrency) {
    m_setup.callback.FireOnImpressionSuccess(monetizationNetwork, eventRevenue, revenueCurrency);
}

// Disables all advert formats, even if the initialisation has not ended yet.
void AdProvider::Deinitialise() {
    if (m_state == State::Created) return;
    for (const auto& handler : m_adFormatProviderHandlers) {
        // Disabling comes first, so reports that arrive during the handler's deinitialisation are
        // dropped.
        if (handler->IsEnabled()) handler->Disable();
        if (IsInitialised()) handler->Deinitialise();
    }
    // Stops listening before the provider's own step, so that a settings change can't enable a
    // format again.
    m_setup.settings.OnAdFormatEnableUpdated -= Bind<&AdProvider::OnAdFormatEnableUpdated>(this);
    InternalDeinitialise();
    m_state = State::Created;
}

void AdProvider::Shutdown() {
    for (const auto& handler : m_adFormatProviderHandlers) handler->Shutdown();
    // The handlers are gone before InternalShutdown() runs, so subclasses must not use them there.
    m_adFormatProviderHandlers.clear();
    InternalShutdown();
}

}
