#pragma once
#include "engine/io/HttpRequest.h"
#include <condition_variable>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

// An HTTP server on this machine for the length of a test, which can also misbehave. Unknown paths get 404.
//
//     LocalServer server;
//     server.On("/time", {.body = "noon", .headers = {{"Date", "..."}}});
//     HttpRequest::Get(server.Address("/time"));
class LocalServer {
public:
    enum class Manner {
        Answers,
        WaitsForRelease, // silent until Release()
        HangsUp,         // without a word
        BreaksOff,       // in the middle of the body
        Stalls,          // in the middle of the body, until Release()
        NeverEnds,       // sends the body over and over
    };
    struct Request {
        std::string method, path, query, body;
        engine::HttpHeaders headers;
    };
    struct Answer {
        int code = 200;
        std::string body;
        engine::HttpHeaders headers;
        Manner manner = Manner::Answers;
    };
    // It runs on a thread of the server, one at a time.
    using Handler = std::function<Answer(const Request&)>;

    LocalServer();
    ~LocalServer();

    // "http://127.0.0.1:port" and the path.
    std::string Address(std::string_view path = {}) const;
    // The empty path stands for all that have no answer of their own.
    void On(std::string path, Answer answer);
    void Handle(std::string path, Handler handler);
    // Lets all answers go on that wait, now or later.
    void Release();
    // All so far, in the order of their arrival.
    std::vector<Request> Requests() const;

private:
    void Accept();
    void Serve(int socket);
    Answer AnswerTo(const Request& request);
    void Send(int socket, const Answer& answer);
    void WaitForRelease();

    int m_listener;
    int m_port = 0;
    std::thread m_acceptor;
    std::vector<int> m_sockets; // these two belong to the acceptor while it runs
    std::vector<std::thread> m_servers;

    mutable std::recursive_mutex m_mutex;
    std::condition_variable_any m_releasing;
    bool m_released = false;
    std::map<std::string, Handler> m_handlers;
    std::vector<Request> m_requests;
};
