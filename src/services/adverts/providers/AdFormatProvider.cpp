/*
 * Passes an advert network's reports on to the AdCallback, but only while the format is enabled.
 * Each report first fires the public event and then calls the matching hook of the subclass,
 * except for revenue, which has no hook. Reports that arrive while disabled are dropped and not
 * repeated later.
 */
#include "services/adverts/providers/AdFormatProvider.h"
#include "services/adverts/AdCallback.h"
#include "services/adverts/providers/Utility.h"

namespace Quovell::Advertisement {

// The setup is kept by reference, so its owner must outlive this object. Game data is looked up
// only once, here, so missing data keeps the format disabled for good.
AdFormatProvider::AdFormatProvider(AdFormatType format, const AdProviderSetup& setup, const Type& gameDataType)
    : m_setup(setup), m_adFormatType(format), m_gameData(setup.gameData.GetGameData(gameDataType)),
      m_needsGameData(!GameDataProvider::IsGameDataType(gameDataType)) {}

std::string AdFormatProvider::LogPrefix() const {
    return fmt::format("{} [{}]", Utility::LogPrefix(Provider()), NameOf(m_adFormatType));
}

void AdFormatProvider::Enable() {
    if (m_needsGameData && !m_gameData) return;
    // Set before the hook runs, so that reports arriving during InternalEnable() are passed on.
    m_isEnabled = true;
    InternalEnable();
}

void AdFormatProvider::Disable() {
    // The hook runs while the flag is still set, so a "hidden" report that it causes still reaches
    // the listeners.
    InternalDisable();
    m_isEnabled = false;
}

void AdFormatProvider::Shown() {
    if (!m_isEnabled) return;
    Hub().FireOnShown(Provider(), m_adFormatType);
    InternalOnShown();
}

void AdFormatProvider::Hidden() {
    if (!m_isEnabled) return;
    Hub().FireOnHidden(Provider(), m_adFormatType);
    InternalOnHidden();
}

void AdFormatProvider::Loaded(Text adNetwork) {
    if (!m_isEnabled) return;
    const AdFormatProviderInfo info{Provider(), m_adFormatType, std::string(adNetwork)};
    Hub().FireOnLoaded(info);
    InternalOnLoaded(info);
}

void AdFormatProvider::LoadFailed(Text errorCode, Text errorMessage) {
    if (!m_isEnabled) return;
    Hub().FireOnLoadFailed(Provider(), m_adFormatType, errorCode, errorMessage);
    InternalOnLoadFailed(errorCode, errorMessage);
}

void AdFormatProvider::Clicked() {
    if (!m_isEnabled) return;
    Hub().FireOnClicked(Provider(), m_adFormatType);
    InternalOnClicked();
}

void AdFormatProvider::Error(Text errorCode, Text errorMessage) {
    if (!m_isEnabled) return;
    Hub().FireOnError(Provider(), m_adFormatType, errorCode, errorMessage);
    InternalOnError(errorCode, errorMessage);
}

void AdFormatProvider::Revenue(double revenue, Text revenuePrecision, Text networkName) {
    if (m_isEnabled) Hub().FireOnRevenue(Provider(), m_adFormatType, revenue, revenuePrecision, networkName);
}

}
