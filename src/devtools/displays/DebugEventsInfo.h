#pragma once
#include "core/Engine.h"

namespace ZoltVrisk::Server {
class Event;
class EventEffect;
}

// The components in this file show the live events on the developer panel. They are updated when the panel is opened,
// and by Refresh.

class DebugEventManagerSystemInfo : public Component {
public:
    void Refresh();

private:
    void OnEnable() override { Refresh(); }

    bool m_managerInitialisedCheckBox = false, m_cataloguesDownloadedCheckBox = false;
    bool m_receivedNetworkDataCheckBox = false;

    DESCRIBE(DebugEventManagerSystemInfo, Component, m_managerInitialisedCheckBox, m_cataloguesDownloadedCheckBox,
             m_receivedNetworkDataCheckBox, Refresh)
};

class DebugEffectInfo : public Component {
public:
    void Show(const ZoltVrisk::Server::EventEffect& effect);

private:
    std::string Summary() const;

    std::string m_effectIdentifier, m_instanceId;
    bool m_isReady = false, m_isActive = false, m_isCompleted = false;

    DESCRIBE(DebugEffectInfo, Component, m_effectIdentifier, m_instanceId, m_isReady, m_isActive, m_isCompleted,
             Summary)
};

class DebugEventInfo : public Component {
public:
    void Show(const ZoltVrisk::Server::Event& event);

private:
    Ref<DebugEffectInfo> m_effectInfoInstance; // an inactive template, copied for each effect

    std::string m_eventIdentifier, m_instanceIdentifier, m_eventStatus, m_eventStartDate, m_eventEndDate;
    std::string m_assetBundleName, m_nextSyncTime;
    bool m_assetBundleDownloaded = false, m_initialised = false;

    DESCRIBE(DebugEventInfo, Component, m_effectInfoInstance, m_eventIdentifier, m_instanceIdentifier, m_eventStatus,
             m_eventStartDate, m_eventEndDate, m_assetBundleName, m_nextSyncTime, m_assetBundleDownloaded,
             m_initialised)
};

class DebugEventsInfo : public Component {
public:
    void Refresh();

private:
    void OnEnable() override { Refresh(); }

    Ref<DebugEventInfo> m_eventInfoInstance; // an inactive template, copied for each event
    std::vector<Ref<Object>> m_copies;

    DESCRIBE(DebugEventsInfo, Component, m_eventInfoInstance, Refresh)
};
