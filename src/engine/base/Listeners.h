#pragma once
#include "engine/base/Callback.h"
#include <functional>
#include <memory>
#include <vector>

namespace engine {

// Identifies a lambda that was added to Listeners, so that it can be removed.
enum class ListenerToken : std::uint32_t { None };

// A list of callbacks, called in the order in which they were added. Callbacks of destroyed objects are dropped.
// Listeners may be added and removed during a call, but the list itself must not be freed. Lists in components and
// assets are safe, because their memory is freed only at the end of the frame.
template <class... Arguments> class Listeners {
public:
    using Listener = Callback<void(Arguments...)>;

    Listeners() = default;
    Listeners(const Listeners&) {} // a copied component starts without listeners
    Listeners& operator=(const Listeners&) { return *this; }

    void Add(Listener listener) { Append({listener}); }
    // The lambda is removed from the list when `owner` is destroyed.
    ListenerToken Add(const Tracked& owner, std::function<void(Arguments...)> lambda) {
        const auto token = ListenerToken(++m_lastToken);
        Append({Listener(Ref(owner), nullptr), token, std::make_unique<Lambda>(std::move(lambda))});
        return token;
    }
    void Remove(Listener listener) {
        for (Entry& entry : m_entries)
            if (entry.listener == listener) entry.listener = {};
    }
    void Remove(ListenerToken token) {
        for (Entry& entry : m_entries)
            if (entry.lambda && entry.token == token) entry.listener = {};
    }
    void RemoveAll() {
        for (Entry& entry : m_entries) entry.listener = {};
    }
    bool Empty() const {
        for (const Entry& entry : m_entries)
            if (entry.listener) return false;
        return true;
    }

    void operator()(Arguments... arguments) {
        const Walk walk(m_walks);
        for (std::size_t i = 0, count = m_entries.size(); i < count; ++i) {
            const Listener listener = m_entries[i].listener;
            if (!listener) continue;
            if (const Lambda* lambda = m_entries[i].lambda.get()) (*lambda)(arguments...);
            else listener(arguments...);
        }
    }

private:
    using Lambda = std::function<void(Arguments...)>;
    struct Entry {
        // If `lambda` is set, it is called, and `listener` only refers to its owner.
        Listener listener;
        ListenerToken token = ListenerToken::None;
        std::unique_ptr<Lambda> lambda = nullptr;
    };
    struct Walk {
        explicit Walk(int& walks) : count(walks) { ++count; }
        ~Walk() { --count; }
        int& count;
    };

    void Append(Entry entry) {
        if (m_walks == 0) std::erase_if(m_entries, [](const Entry& old) { return !old.listener; });
        m_entries.push_back(std::move(entry));
    }

    std::vector<Entry> m_entries;
    std::uint32_t m_lastToken = 0;
    int m_walks = 0;
};

}
