#pragma once
#include "services/server/http/HTTPRequestBehaviour.h"
#include <any>

// Sends calls to the game server one at a time. If a call fails, all waiting calls are dropped without a callback. The
// scene must contain a Dispatcher.
class RESTQueue {
public:
    struct RESTCall {
        std::string uri;
        std::optional<HTTPRequestBehaviour::Body> body; // if empty, the call is a GET request
        HTTPRequestBehaviour::ResponseCallback callback;
        float timeOut = 10;
        std::any predictionMetaData; // what this request will change on the server; cleared when the reply arrives
        bool noAuthorisation = false;
    };
    ENUMERATION(Place, Last, Next) // where a new call is put in the queue; Next is right after the running call

    static void TriggerCall(RESTCall call, Place place = Place::Last);
    // Drops all waiting calls. The running call still gets its reply, and new calls wait until then.
    static void Clear() { Shared<RESTQueue>().m_queue.clear(); }
    static bool CallInProgress() { return bool(Shared<RESTQueue>().m_running); }

private:
    friend class RESTPrediction;
    using Call = std::shared_ptr<RESTCall>;

    void SendHead();
    void Finish(HTTPRequestBehaviour::Status status);

    std::deque<Call> m_queue; // begins with the running call, unless Clear() has removed it
    Call m_running;
};

// Lists what the queued calls will change, so that the game can take this into account before the replies arrive.
class RESTPrediction {
public:
    // Returns the expected changes of type T, in the order of the queue.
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
