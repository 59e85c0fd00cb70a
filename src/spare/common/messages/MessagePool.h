#pragma once
#include <algorithm>
#include <memory>
#include <vector>

// Reuses messages of one type. A message can be reused once no shared_ptr outside the pool refers to it.
template <class Message> class MessagePool {
public:
    // Returns a message with default values. If all messages of the pool are in use, creates one outside the pool.
    std::shared_ptr<Message> PoolAcquire() {
        const auto slot = std::ranges::find_if_not(m_slots, &IsLent);
        if (slot == m_slots.end()) return std::make_shared<Message>();
        if (*slot) **slot = {};
        else *slot = std::make_shared<Message>();
        return *slot;
    }
    int PoolNumAcquired() const { return int(std::ranges::count_if(m_slots, &IsLent)); }
    // Replaces the pool's messages by `size` empty slots. Old messages that are still in use stay valid, but no longer
    // belong to the pool.
    void PoolResize(int size) { m_slots.assign(size, nullptr); }

private:
    static constexpr int defaultSize = 20;
    static bool IsLent(const std::shared_ptr<Message>& slot) { return slot.use_count() > 1; }

    std::vector<std::shared_ptr<Message>> m_slots{defaultSize};
};
