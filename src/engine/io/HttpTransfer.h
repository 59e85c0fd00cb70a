#pragma once
#include "engine/io/HttpRequest.h"
#include "engine/io/LocalAnswers.h"
#include <memory>
#include <optional>
#include <string>

namespace engine {

class HttpConnection;

// One request from start to end, shared by its HttpRequest and the HttpClient. All callbacks are called from here and
// never from inside libcurl, so they may make and abort requests.
class HttpTransfer {
public:
    // Makes a POST request if there is a body, else a GET request.
    HttpTransfer(std::string address, std::optional<std::string> body, HttpOptions options);
    ~HttpTransfer();

    bool Done() const { return m_done; }
    float Progress() const;
    const std::string& Address() const { return m_address; }
    HttpResponse& Response() { return m_response; }
    void Abort();

    // Starts the request, one frame after it was made. The HttpClient calls StartIfDue and then Deliver in every frame,
    // and Retire once the request is done.
    void StartIfDue(void* multiHandle);
    HttpConnection* Connection() const { return m_connection.get(); }
    // Calls onBlock with the data that has arrived. Ends the request and calls onDone if the answer is complete or the
    // request has timed out.
    void Deliver();
    // Destroys the callbacks, because one of them may own the HttpRequest, which owns this transfer. Such a circle
    // would never be destroyed.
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
    // A LocalAnswer that returns nothing imitates a server that doesn't answer. The request then times out at this
    // time.
    std::optional<double> m_silentUntil;
    std::optional<HttpResponse> m_outcome; // the response, until Deliver reports it
    HttpResponse m_response;
    bool m_done = false;
};

}
