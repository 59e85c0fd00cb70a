#pragma once
#include <algorithm>
#include <memory>
#include <vector>

// Lends messages of one kind that are built again and again. A message is back when its last pointer has gone.
// Its user owns it, or takes Shared<MessagePool<Message>>().
template <class Message> class MessagePool {
public:
    // With the fields of a new one. While all are lent, it gives one that belongs to no pool.
    std::shared_ptr<Message> PoolAcquire() {
        const auto slot = std::ranges::find_if_not(m_slots, &IsLent);
        if (slot == m_slots.end()) return std::make_shared<Message>();
        if (*slot) **slot = {};
        else *slot = std::make_shared<Message>();
        return *slot;
    }
    int PoolNumAcquired() const { return int(std::ranges::count_if(m_slots, &IsLent)); }
    // Forgets those that are lent.
    void PoolResize(int size) { m_slots.assign(size, nullptr); }

private:
    static constexpr int defaultSize = 20;
    static bool IsLent(const std::shared_ptr<Message>& slot) { return slot.use_count() > 1; }

    std::vector<std::shared_ptr<Message>> m_slots{defaultSize};
};
