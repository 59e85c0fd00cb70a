#pragma once
#include "core/Engine.h"

// What all outside services share: the record of calls that have no answer, and the way by which answers come back.
class ServiceCalls : public Tracked {
public:
    struct Call {
        std::string name;
        std::vector<std::pair<std::string, std::string>> fields;
    };
    static constexpr std::size_t keptCalls = 256;

    ServiceCalls();

    static void Record(Call call);
    static const std::deque<Call>& Recorded() { return Shared<ServiceCalls>().m_recorded; } // the newest last

    // At the start of the next frame, once, in the order of the calls; not at all if its object has gone by then.
    static void Answer(Callback<void()> answer);

private:
    struct Pending {
        int askedInFrame;
        Callback<void()> answer;
    };
    void Deliver();

    std::deque<Call> m_recorded;
    std::deque<Pending> m_pending;
};
