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
    void operator+=(Listener listener) { Change(&FastAction::Append, {listener}); }
    void operator+=(UniqueAction unique) { Change(&FastAction::AppendIfAbsent, {unique.listener}); }
    void operator-=(Listener listener) { Change(&FastAction::RemoveFirst, {listener}); }
    // Adds a lambda, which is called as long as its owner exists.
    ListenerToken Add(const Tracked& owner, std::function<void(Arguments...)> lambda) {
        const auto token = ListenerToken(++m_lastToken);
        Change(&FastAction::Append, {Listener(Ref(owner), nullptr), token, std::move(lambda)});
        return token;
    }
    void Remove(ListenerToken token) {
        if (token != ListenerToken::None) Change(&FastAction::RemoveByToken, {{}, token});
    }
    void Clear() { Change(&FastAction::RemoveAll, {}); }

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
        // If the field `lambda` is set, `listener` contains only the owner of the lambda, and no function.
        Listener listener;
        ListenerToken token = ListenerToken::None;
        std::function<void(Arguments...)> lambda = nullptr;
    };
    std::span<const Entry> GetInvocationList() const { return m_entries; }

    FastAction() = default;
    FastAction(FastAction&&) = default;

private:
    using Operation = void (FastAction::*)(Entry&);
    struct PendingChange {
        Operation operation;
        Entry entry;
    };
    struct Raise {
        explicit Raise(FastAction& raised) : event(raised) { ++event.m_depth; }
        ~Raise() {
            if (--event.m_depth == 0 && !event.m_pending.empty()) event.ApplyPending();
        }
        FastAction& event;
    };

    void Change(Operation operation, Entry entry) {
        if (m_depth > 0) m_pending.push_back({operation, std::move(entry)});
        else (this->*operation)(entry);
    }
    void ApplyPending() {
        for (PendingChange& change : m_pending) (this->*change.operation)(change.entry);
        m_pending.clear();
    }

    auto Find(const Listener& listener) {
        auto at = m_entries.begin();
        while (at != m_entries.end() && at->listener != listener) ++at;
        return at;
    }
    void Append(Entry& entry) {
        std::erase_if(m_entries, [](const Entry& old) { return !old.listener; });
        if (entry.listener) m_entries.push_back(std::move(entry));
    }
    void AppendIfAbsent(Entry& entry) {
        if (Find(entry.listener) == m_entries.end()) Append(entry);
    }
    void RemoveFirst(Entry& entry) {
        if (const auto at = Find(entry.listener); at != m_entries.end()) m_entries.erase(at);
    }
    void RemoveByToken(Entry& entry) {
        std::erase_if(m_entries, [&](const Entry& old) { return old.token == entry.token; });
    }
    void RemoveAll(Entry&) { m_entries.clear(); }

    std::vector<Entry> m_entries;
    PooledList<PendingChange> m_pending;
    std::uint32_t m_lastToken = 0;
    int m_depth = 0;
};

}

using Quovell::FastAction;
