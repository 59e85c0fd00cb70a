#pragma once
#include "core/Engine.h"

namespace ZoltVrisk::Server {
class Event;
class EventEffect;
}

// What the developers' panel shows of the live events, as they were when it was opened or refreshed.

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
    Ref<DebugEffectInfo> m_effectInfoInstance; // authored: an inactive child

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

    Ref<DebugEventInfo> m_eventInfoInstance; // authored: an inactive child
    std::vector<Ref<Object>> m_copies;

    DESCRIBE(DebugEventsInfo, Component, m_eventInfoInstance, Refresh)
};
