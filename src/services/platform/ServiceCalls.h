#pragma once
#include "core/Engine.h"
#include "engine/text/PooledText.h"

// What all outside services share: the record of calls that have no answer, and the way by which answers come back.
class ServiceCalls : public Tracked {
public:
    struct Call {
        PooledText name;
        PooledList<std::pair<PooledText, PooledText>> fields;
    };
    using Field = std::pair<std::string_view, std::string_view>;
    using Fields = std::initializer_list<Field>;
    using Calls = std::deque<Call, Memory::Allocator<Call>>;
    static constexpr std::size_t keptCalls = 256;

    ServiceCalls();

    //   ServiceCalls::Record("Publisher.ShowDocument", {{"kind", name}});
    // The fields may also come as any list of pairs.
    template <class List = Fields> static void Record(std::string_view name, const List& fields = {}) {
        Call& call = NextCall(name);
        for (const auto& [key, value] : fields) call.fields.emplace_back(key, value);
    }
    static const Calls& Recorded() { return Shared<ServiceCalls>().m_recorded; } // the newest last

    // At the start of the next frame, once, in the order of the calls; not at all if its object has gone by then.
    //   ServiceCalls::Answer(m_onFinished, true, "watched");
    template <class... Parameters, class... Values>
    static void Answer(Callback<void(Parameters...)> answer, Values&&... values) {
        Queue([answer, ... kept = Kept<Parameters>(std::forward<Values>(values))] { answer(kept...); });
    }
    static void Answer(void (*answer)()) { Queue(answer); }
    static void Answer(const Tracked& receiver, std::function<void()> answer);

    // A message by name, as a phone's own code sends them. It comes like an answer, to every component of that object
    // whose description has the operation. If none has, there is one warning.
    static void Send(std::string object, std::string operation, std::optional<std::string> text = {});

private:
    struct Pending {
        int askedInFrame;
        std::function<void()> answer;
    };
    // A view would not last until the answer.
    template <class T, class Plain = std::remove_cvref_t<T>>
    using Kept = std::conditional_t<std::is_same_v<Plain, std::string_view>, std::string, Plain>;

    static Call& NextCall(std::string_view name);
    static void Queue(std::function<void()> answer);
    void Deliver();

    Calls m_recorded;
    std::deque<Pending> m_pending;
};
