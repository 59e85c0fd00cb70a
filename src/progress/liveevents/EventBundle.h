#pragma once
#include "progress/liveevents/EventEffect.h"

namespace ZoltVrisk::Server {

// A loaded bundle of the content network, with the EventData in it. There is one for each name, which all who need it
// share; the last to let go unloads it. While it is held it is never loaded anew, whatever a later catalogue says.
class EventBundle {
public:
    static constexpr double DownloadAssetBundleIntervalSeconds = 60;

    // Goes on trying until it has the bundle. Gives none for the empty name.
    static RoutineOf<EventBundleHold> Load(std::string name);
    // Data that was made in code, which events find under this name for as long as it is held.
    static EventBundleHold Provide(const std::string& name, Ref<const EventData> data);

    explicit EventBundle(std::string name) : m_name(std::move(name)) {}
    EventBundle(const EventBundle&) = delete;
    ~EventBundle();

    const std::string& Identifier() const { return m_name; }
    Ref<const EventData> Data() const { return m_data; }

private:
    static std::shared_ptr<EventBundle> Add(const std::string& name);
    static EventBundleHold Request(const std::string& name);
    void OnLoaded(Ref<const EventData> data);

    const std::string m_name;
    Ref<const EventData> m_data;
    bool m_isLoading = false, m_mustUnload = false;
};

}
