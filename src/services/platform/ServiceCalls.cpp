/*
 * Keeps a list of recent calls and a queue of answers for the simulated services. Answer and Send
 * only add to the queue; Deliver empties it in the Answers stage of a later frame.
 */
#include "services/platform/ServiceCalls.h"

ServiceCalls::ServiceCalls() { World::During(Stage::Answers, Bind<&ServiceCalls::Deliver>(this)); }

ServiceCalls::Call& ServiceCalls::NextCall(std::string_view name) {
    Calls& recorded = Shared<ServiceCalls>().m_recorded;
    // Drops the oldest entry once 256 calls are kept, so the list stops growing.
    if (recorded.size() == keptCalls) recorded.pop_front();
    return recorded.emplace_back(PooledText(name));
}

void ServiceCalls::Answer(const Tracked& receiver, std::function<void()> answer) {
    Queue([receiver = Ref(receiver), answer = std::move(answer)] {
        // Checked at delivery, because the receiver may have been destroyed since the answer was
        // queued.
        if (receiver) answer();
    });
}

void ServiceCalls::Send(std::string object, std::string operation, std::optional<std::string> text) {
    Queue([object = std::move(object), operation = std::move(operation), text = std::move(text)] {
        const auto takesIt = [&](Component* component) {
            const BoundMember bound = FindMember(*component, operation);
            // has_value() counts as 0 or 1: with a text, the function may have one parameter or
            // none; without a text, it must have none.
            return bound && !bound.member->IsField() && bound.member->parameters.size() <= text.has_value();
        };
        const Ref<Object> receiver = Scene::FindByName(object);
        if (!receiver || std::ranges::none_of(receiver->Components(), takesIt))
            return LogWarning("Nobody takes the message {} to \"{}\".", operation, object);
        if (text) receiver->Send(operation, *text);
        else receiver->Send(operation);
    });
}

void ServiceCalls::Queue(std::function<void()> answer) {
    Shared<ServiceCalls>().m_pending.push_back({Clock::Frame(), std::move(answer)});
}

void ServiceCalls::Deliver() {
    // An answer queued in frame 10 runs in frame 11 at the earliest. Answers queued during this
    // loop carry the current frame number, so they wait and the loop ends.
    while (!m_pending.empty() && m_pending.front().askedInFrame < Clock::Frame()) {
        const std::function<void()> answer = std::move(m_pending.front().answer);
        // Removed before the call, so an answer that throws isn't repeated and the remaining ones
        // still run.
        m_pending.pop_front();
        try {
            answer();
        } catch (const std::exception&) {
            LogCaught("the answer of a service");
        }
    }
}
