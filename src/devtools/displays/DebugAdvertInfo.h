#pragma once
#include "services/adverts/AdTypes.h"

// Shows which provider delivered the last advert of one format.
class DebugAdFormatProviderInfo : public Component {
public:
    void SetHeading(std::string heading) { m_heading = std::move(heading); }
    void UpdateText(const AdFormatProviderInfo& info);

private:
    std::string Summary() const;

    std::string m_heading, m_provider, m_network, m_interstitialType;

    DESCRIBE(DebugAdFormatProviderInfo, Component, m_heading, m_provider, m_network, m_interstitialType, Summary)
};

// Shows for each format of adverts which provider delivered the last one. Must not be attached to the developer panel,
// so that it also works while the panel is closed.
class DebugAdvertInfo : public Component {
protected:
    void OnStart() override { Setup(); }

private:
    void Setup();
    void OnLoadedWithInfo(const AdFormatProviderInfo& info);

    Ref<DebugAdFormatProviderInfo> m_debugAdFormatInstance; // an inactive template, copied for each format
    std::map<AdFormatType, Ref<DebugAdFormatProviderInfo>> m_instantiatedAdFormatProviderInfos;

    DESCRIBE(DebugAdvertInfo, Component, m_debugAdFormatInstance)
};
