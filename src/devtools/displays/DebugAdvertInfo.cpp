#include "devtools/displays/DebugAdvertInfo.h"
#include "core/collections/EnumData.h"
#include "core/systems/SystemRef.h"
#include "services/adverts/QVAdvertisement.h"

REGISTER_TYPE(DebugAdFormatProviderInfo);
REGISTER_TYPE(DebugAdvertInfo);

void DebugAdFormatProviderInfo::UpdateText(const AdFormatProviderInfo& info) {
    m_network = info.network;
    m_provider = NameOf(info.provider);
    m_interstitialType = NameOf(info.interstitialType);
}

std::string DebugAdFormatProviderInfo::Summary() const {
    if (m_provider.empty()) return "none loaded";
    return fmt::format("{}, {}, {}", m_provider, m_network.empty() ? "no network" : m_network, m_interstitialType);
}

void DebugAdvertInfo::Setup() {
    SystemRef<QVAdvertisement>().InvokeOnValid(*this, [this](QVAdvertisement& adverts) {
        adverts.GetAdCallback().OnLoadedWithInfo.Add(Bind<&DebugAdvertInfo::OnLoadedWithInfo>(this));
    });
    for (const AdFormatType format : EnumData<AdFormatType>::Values()) {
        auto& panel = CopyOf(*m_debugAdFormatInstance, m_debugAdFormatInstance->GetObject().Parent());
        panel.SetHeading(engine::ToText(format));
        panel.GetObject().SetActive(true);
        m_instantiatedAdFormatProviderInfos[format] = panel;
    }
}

void DebugAdvertInfo::OnLoadedWithInfo(const AdFormatProviderInfo& info) {
    if (const Ref<DebugAdFormatProviderInfo> panel = m_instantiatedAdFormatProviderInfos[info.format])
        panel->UpdateText(info);
}
