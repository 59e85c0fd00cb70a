#pragma once
#include "engine/io/LocalAnswers.h"
#include "services/server/http/RESTClient.h"
#include "support/CoreTest.h"

// "https://host/404" answers with the code 404, and any address of this host with the body m_reply.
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

    // Notes "name Status", and "+" if there are data.
    template <class Kind> Kind Note(std::string name = "reply") {
        return Kind{[this, name](Http::Status status, const auto* data) {
            m_heard.push_back(fmt::format("{} {}{}", name, ToText(status), data ? "+" : ""));
        }};
    }

    std::string m_reply;
    std::vector<LocalRequest> m_requests;
    std::vector<std::string> m_heard;
};
