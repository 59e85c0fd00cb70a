#pragma once
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"

namespace Quovell {

// What carries it is also Tracked.
class IUpdateSubscriber {
public:
    virtual ~IUpdateSubscriber() = default;
    virtual void OnUpdate(float seconds) = 0;
};

// Calls each subscriber once for every whole period that has passed on the clock of his choice, from the action
// `Update`.
template <class TUpdateType> class UpdatePublisher : public PlainSystem {
public:
    using UpdateHandle = Ref<IUpdateSubscriber>;

    UpdatePublisher() {
        ProcessManager::SubscribeToAction(this, SystemAction::Update, Bind<&UpdatePublisher::OnUpdate>(this));
    }

    // A second subscription throws. `updateImmediately` adds one call with 0.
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
        UpdateHandle subscriber; // none once it has ended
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

    std::deque<UpdateInfo> m_updates; // they stay in place while subscribers add more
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
