#pragma once
#include "core/Engine.h"

namespace Quovell {

class IFastAction {
public:
    virtual int GetInvocationListCount() const = 0;

protected:
    ~IFastAction() = default;
};

// An event that calls its listeners in the order in which they were added:
//   m_onChanged += Bind<&Label::Refresh>(this);    m_onChanged -= Bind<&Label::Refresh>(this);    m_onChanged.Invoke();
// Listeners that are added or removed during a call of Invoke take effect after that call.
template <class... Arguments> class FastAction final : public IFastAction {
public:
    using Listener = Callback<void(Arguments...)>;
    // Adds a listener only if it is not registered yet: event += UniqueAction{listener}.
    struct UniqueAction {
        Listener listener;
    };

    // A listener that is added twice is called twice. The operator -= then removes only one of the two.
    void operator+=(Listener listener) { Append({listener}); }
    void operator+=(UniqueAction unique) {
        if (Find({unique.listener}) == m_entries.end()) Append({unique.listener});
    }
    void operator-=(Listener listener) { Erase({listener}); }
    // Adds a lambda, which is called as long as its owner exists.
    ListenerToken Add(const Tracked& owner, std::function<void(Arguments...)> lambda) {
        const auto token = ListenerToken(++m_lastToken);
        Append({Listener(Ref(owner), nullptr), token, std::move(lambda)});
        return token;
    }
    void Remove(ListenerToken token) {
        if (token != ListenerToken::None) Erase({{}, token});
    }
    void Clear() {
        m_added.clear();
        m_removed.clear();
        if (m_depth > 0) m_clears = true;
        else m_entries.clear();
    }

    void Invoke(Arguments... arguments) {
        const Raise raise(*this);
        for (const Entry& entry : m_entries) {
            if (!entry.lambda) entry.listener(arguments...);
            else if (entry.listener) entry.lambda(arguments...);
        }
    }

    bool Empty() const { return GetInvocationListCount() == 0; }
    int GetInvocationListCount() const override {
        int count = 0;
        for (const Entry& entry : m_entries) count += bool(entry.listener);
        return count;
    }

    struct Entry {
        // If `lambda` is set, it is called, and `listener` only refers to its owner.
        Listener listener;
        ListenerToken token = ListenerToken::None;
        std::function<void(Arguments...)> lambda = nullptr;
    };
    std::span<const Entry> GetInvocationList() const { return m_entries; }

    FastAction() = default;
    FastAction(FastAction&&) = default;

private:
    struct Raise {
        explicit Raise(FastAction& raised) : event(raised) { ++event.m_depth; }
        ~Raise() {
            if (--event.m_depth == 0 && event.HasPending()) event.ApplyPending();
        }
        FastAction& event;
    };

    // Finds the entry with the same token or, without a token, the first entry with the same listener.
    auto Find(const Entry& meant) {
        return std::ranges::find_if(m_entries, [&](const Entry& entry) {
            return meant.token == ListenerToken::None ? entry.listener == meant.listener : entry.token == meant.token;
        });
    }
    void Append(Entry entry) {
        if (m_depth > 0) return m_added.push_back(std::move(entry));
        std::erase_if(m_entries, [](const Entry& old) { return !old.listener; });
        if (entry.listener) m_entries.push_back(std::move(entry));
    }
    void Erase(Entry entry) {
        if (m_depth > 0) return m_removed.push_back(std::move(entry));
        if (const auto found = Find(entry); found != m_entries.end()) m_entries.erase(found);
    }
    bool HasPending() const { return m_clears || !m_added.empty() || !m_removed.empty(); }
    // Adds before it removes, whatever the order of the calls was.
    void ApplyPending() {
        if (std::exchange(m_clears, false)) m_entries.clear();
        for (Entry& entry : m_added) Append(std::move(entry));
        for (Entry& entry : m_removed) Erase(std::move(entry));
        m_added.clear();
        m_removed.clear();
    }

    std::vector<Entry> m_entries;
    PooledList<Entry> m_added, m_removed; // during a call of Invoke
    bool m_clears = false;                // true if Clear was called during a call of Invoke
    std::uint32_t m_lastToken = 0;
    int m_depth = 0;
};

}

using Quovell::FastAction;
