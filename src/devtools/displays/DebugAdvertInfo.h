#pragma once
#include "services/adverts/AdTypes.h"

// Who delivered the last advert of one format.
class DebugAdFormatProviderInfo : public Component {
public:
    void SetHeading(std::string heading) { m_heading = std::move(heading); }
    void UpdateText(const AdFormatProviderInfo& info);

private:
    std::string Summary() const;

    std::string m_heading, m_provider, m_network, m_interstitialType;

    DESCRIBE(DebugAdFormatProviderInfo, Component, m_heading, m_provider, m_network, m_interstitialType, Summary)
};

// Keeps one of these for each format. It stands outside the developers' panel, to hear of adverts while that is closed.
class DebugAdvertInfo : public Component {
protected:
    void OnStart() override { Setup(); }

private:
    void Setup();
    void OnLoadedWithInfo(const AdFormatProviderInfo& info);

    Ref<DebugAdFormatProviderInfo> m_debugAdFormatInstance; // authored: inactive, where its copies are to stand
    std::map<AdFormatType, Ref<DebugAdFormatProviderInfo>> m_instantiatedAdFormatProviderInfos;

    DESCRIBE(DebugAdvertInfo, Component, m_debugAdFormatInstance)
};
