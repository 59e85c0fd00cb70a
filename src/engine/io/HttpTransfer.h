#pragma once
#include "engine/io/HttpRequest.h"
#include "engine/io/LocalAnswers.h"
#include <memory>
#include <optional>
#include <string>

namespace engine {

class HttpConnection;

// One request from its making to its answer, shared by its handle and the client that moves it on. Only here is the
// caller's code run, never from inside the network library, so it may make and give up requests as it likes.
class HttpTransfer {
public:
    // With a body it is a POST.
    HttpTransfer(std::string address, std::optional<std::string> body, HttpOptions options);
    ~HttpTransfer();

    bool Done() const { return m_done; }
    float Progress() const;
    const std::string& Address() const { return m_address; }
    HttpResponse& Response() { return m_response; }
    void Abort();

    // For the client, in this order. It starts in a later frame than the one in which it was made.
    void StartIfDue(void* multiHandle);
    HttpConnection* Connection() const { return m_connection.get(); }
    // Hands over what has arrived, and the answer if it is whole or overdue.
    void Deliver();
    // Lets go of the callbacks, which may hold its own handle.
    void Retire();

private:
    void AskLocally(const LocalAnswer& answer);
    HttpResponse ReadFile() const;
    void HandOverBlocks(std::string_view bytes);
    void Finish(HttpResponse response);

    std::string m_address;
    std::optional<std::string> m_body;
    HttpOptions m_options;
    int m_madeInFrame;

    std::unique_ptr<HttpConnection> m_connection;
    std::optional<double> m_silentUntil;   // when a host inside the program gives no answer
    std::optional<HttpResponse> m_outcome; // known, but not yet told
    HttpResponse m_response;
    bool m_done = false;
};

}
