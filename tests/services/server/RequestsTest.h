#pragma once
#include "engine/io/LocalAnswers.h"
#include "services/server/http/RESTClient.h"
#include "support/CoreTest.h"

// Test fixture with a server whose answer depends on the address: "https://host/404" gets the code 404. The body is
// m_reply.
class RequestsTest : public CoreTest {
protected:
    using Http = HTTPRequestBehaviour;

    RequestsTest() {
        AnswerLocally("https://host/", [this](const LocalRequest& request) {
            m_requests.push_back(request);
            const std::string code = request.address.substr(request.address.rfind('/') + 1);
            return HttpResponse{.code = std::stoi(code), .body = m_reply};
        });
    }

    // Returns a callback that records "name Status", with a "+" if the answer has data.
    template <class Kind> Kind Note(std::string name = "reply") {
        return Kind{[this, name](Http::Status status, const auto* data) {
            m_heard.push_back(fmt::format("{} {}{}", name, ToText(status), data ? "+" : ""));
        }};
    }

    std::string m_reply;
    std::vector<LocalRequest> m_requests;
    std::vector<std::string> m_heard;
};
