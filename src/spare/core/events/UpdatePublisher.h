#pragma once
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"

namespace Quovell {

// Receives the updates of an UpdatePublisher. A class that implements this must also derive from Tracked.
class IUpdateSubscriber {
public:
    virtual ~IUpdateSubscriber() = default;
    virtual void OnUpdate(float seconds) = 0;
};

// Calls each subscriber at its own fixed interval, measured by the clock that it has chosen. If a frame takes longer
// than the interval, the subscriber is called several times.
template <class TUpdateType> class UpdatePublisher : public PlainSystem {
public:
    using UpdateHandle = Ref<IUpdateSubscriber>;

    UpdatePublisher() {
        ProcessManager::SubscribeToAction(this, SystemAction::Update, Bind<&UpdatePublisher::OnUpdate>(this));
    }

    // Calls subscriber.OnUpdate every `updateRate` seconds. If `updateImmediately` is true, also calls OnUpdate(0) at
    // once. Throws if the subscriber is already subscribed.
    UpdateHandle SubscribeToUpdate(float updateRate, TUpdateType updateType, IUpdateSubscriber& subscriber,
                                   bool updateImmediately = false) {
        if (!(updateRate > 0)) return QVOutput::LogError("An update rate must be above 0: {}", updateRate), nullptr;
        if (Find(subscriber) != m_updates.end()) throw std::logic_error("It has subscribed to updates already.");
        m_updates.push_back({subscriber, updateType, updateRate});
        if (updateImmediately) subscriber.OnUpdate(0);
        return subscriber;
    }
    bool UnsubscribeFromUpdate(UpdateHandle handle) {
        if (!handle || Find(handle) == m_updates.end()) return false;
        Find(handle)->subscriber = nullptr;
        return true;
    }

protected:
    virtual float FrameTime(TUpdateType updateType) const = 0;

private:
    struct UpdateInfo {
        UpdateHandle subscriber; // empty after the subscription has ended
        TUpdateType updateType;
        double updateRate, updateTimer = 0;
    };

    auto Find(UpdateHandle subscriber) { return std::ranges::find(m_updates, subscriber, &UpdateInfo::subscriber); }
    void OnUpdate() {
        for (std::size_t i = 0, count = m_updates.size(); i < count; ++i) {
            UpdateInfo& info = m_updates[i];
            info.updateTimer += FrameTime(info.updateType);
            while (info.subscriber && info.updateTimer >= info.updateRate) {
                info.updateTimer -= info.updateRate;
                info.subscriber->OnUpdate(float(info.updateRate));
            }
        }
        std::erase_if(m_updates, [](const UpdateInfo& info) { return !info.subscriber; });
    }

    std::deque<UpdateInfo> m_updates; // a deque, because references must stay valid when a subscription is added
};

ENUMERATION(DeltaTimeType, DeltaTime, SmoothDeltaTime, UnscaledDeltaTime)

class UpdatePublisherDeltaTime : public UpdatePublisher<DeltaTimeType> {
public:
    using UpdateType = DeltaTimeType;

private:
    float FrameTime(UpdateType type) const override {
        if (type == UpdateType::UnscaledDeltaTime) return Clock::UnscaledFrameTime();
        return type == UpdateType::SmoothDeltaTime ? Clock::SmoothedFrameTime() : Clock::FrameTime();
    }
};

}
