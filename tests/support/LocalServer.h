#pragma once
#include "engine/io/HttpRequest.h"
#include <condition_variable>
#include <functional>
#include <map>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

// An HTTP server on this machine for one test. It can also misbehave in several ways: see Manner. Unknown paths get
// 404.
//
//     LocalServer server;
//     server.On("/time", {.body = "noon", .headers = {{"Date", "..."}}});
//     HttpRequest::Get(server.Address("/time"));
class LocalServer {
public:
    enum class Manner {
        Answers,
        WaitsForRelease, // sends nothing until Release()
        HangsUp,         // closes the connection without an answer
        BreaksOff,       // closes the connection in the middle of the body
        Stalls,          // stops in the middle of the answer until Release()
        NeverEnds,       // sends the body again and again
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
    // Handlers run on threads of the server, but never two at once.
    using Handler = std::function<Answer(const Request&)>;

    LocalServer();
    ~LocalServer();

    // "/time" becomes "http://127.0.0.1:PORT/time".
    std::string Address(std::string_view path = {}) const;
    // Sets the answer for a path. The empty path stands for all paths that have no answer.
    void On(std::string path, Answer answer);
    void Handle(std::string path, Handler handler);
    // Sends all answers that were held back until this call. Later answers are not held back.
    void Release();
    // Returns all requests so far, in the order of their arrival.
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
    std::vector<int> m_sockets; // while m_acceptor runs, only its thread uses m_sockets and m_servers
    std::vector<std::thread> m_servers;

    mutable std::recursive_mutex m_mutex;
    std::condition_variable_any m_releasing;
    bool m_released = false;
    std::map<std::string, Handler> m_handlers;
    std::vector<Request> m_requests;
};
