#pragma once
#include "services/server/http/HTTPRequestBehaviour.h"
#include <any>

// Sends calls to the game server one at a time, in their order. The first failure drops all that wait, without a word
// to their callbacks. One for the world; the Dispatcher moves it on at the end of a frame.
class RESTQueue {
public:
    struct RESTCall {
        std::string uri;
        std::optional<HTTPRequestBehaviour::Body> body; // without one it is a GET
        HTTPRequestBehaviour::ResponseCallback callback;
        float timeOut = 10;
        std::any predictionMetaData; // what the call is expected to change, until its reply has come
        bool noAuthorisation = false;
    };
    ENUMERATION(Place, Last, Next) // Next is right behind the call that is running

    static void TriggerCall(RESTCall call, Place place = Place::Last);
    // The call that is running still gets its reply, and the next waits for that.
    static void Clear() { Shared<RESTQueue>().m_queue.clear(); }
    static bool CallInProgress() { return bool(Shared<RESTQueue>().m_running); }

private:
    friend class RESTPrediction;
    using Call = std::shared_ptr<RESTCall>;

    void SendHead();
    void Finish(HTTPRequestBehaviour::Status status);

    std::deque<Call> m_queue; // the running one is its head, unless it was cleared
    Call m_running;
};

// Lets the game reckon with what queued calls are going to change.
class RESTPrediction {
public:
    // In the order of the queue.
    template <class T> static std::vector<T> GetAllPredictionObjectsByType() {
        std::vector<T> found;
        for (const RESTQueue::Call& call : Shared<RESTQueue>().m_queue)
            if (const T* data = std::any_cast<T>(&call->predictionMetaData)) found.push_back(*data);
        return found;
    }
    template <class T> static std::optional<T> GetLastObjectByType() {
        std::vector<T> found = GetAllPredictionObjectsByType<T>();
        return found.empty() ? std::nullopt : std::optional(std::move(found.back()));
    }
};
