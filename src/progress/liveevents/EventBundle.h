#pragma once
#include "progress/liveevents/EventEffect.h"

namespace ZoltVrisk::Server {

// A live event's bundle from the content network, with its EventData. Unloaded as soon as nothing holds the EventBundle
// any more.
class EventBundle {
public:
    static constexpr double DownloadAssetBundleIntervalSeconds = 60;

    // Loads the bundle with this name, and retries until it succeeds. Returns null for an empty name.
    static RoutineOf<EventBundleHold> Load(std::string name);
    // Lets events use `data`, which was created in code, as if it came from the bundle `name`. This works for as long
    // as the caller keeps the result.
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
