#pragma once
#include "core/Engine.h"
#include "engine/text/PooledText.h"

// Helps to simulate outside services, such as an advert network. Records the game's calls to a service, and delivers
// the service's answers in the next frame.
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

    // Records a call from the game to a simulated service, such as an advert network. `fields` contains the parameters
    // of the call.
    //   ServiceCalls::Record("Publisher.ShowDocument", {{"kind", name}});
    template <class List = Fields> static void Record(std::string_view name, const List& fields = {}) {
        Call& call = NextCall(name);
        for (const auto& [key, value] : fields) call.fields.emplace_back(key, value);
    }
    static const Calls& Recorded() { return Shared<ServiceCalls>().m_recorded; } // newest call last

    // Calls `answer` at the start of the next frame, with the given values. Does nothing if the object to which
    // `answer` belongs has been destroyed by then.
    //   ServiceCalls::Answer(m_onFinished, true, "watched");
    template <class... Parameters, class... Values>
    static void Answer(Callback<void(Parameters...)> answer, Values&&... values) {
        Queue([answer, ... kept = Kept<Parameters>(std::forward<Values>(values))] { answer(kept...); });
    }
    static void Answer(void (*answer)()) { Queue(answer); }
    static void Answer(const Tracked& receiver, std::function<void()> answer);

    // Simulates a message from a phone's native code: in the next frame, calls the function `operation` of the object's
    // components. The components must list this function in their DESCRIBE.
    static void Send(std::string object, std::string operation, std::optional<std::string> text = {});

private:
    struct Pending {
        int askedInFrame;
        std::function<void()> answer;
    };
    // Type in which a value is stored until the next frame. A string_view becomes a string, because the original text
    // may be gone by then.
    template <class T, class Plain = std::remove_cvref_t<T>>
    using Kept = std::conditional_t<std::is_same_v<Plain, std::string_view>, std::string, Plain>;

    static Call& NextCall(std::string_view name);
    static void Queue(std::function<void()> answer);
    void Deliver();

    Calls m_recorded;
    std::deque<Pending> m_pending;
};
