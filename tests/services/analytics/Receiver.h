#pragma once
#include "core/json/JSONSerializer.h"
#include "engine/io/LocalAnswers.h"

// The analytics receiver, inside the test. It outlasts a restart of the game, but must then be opened again.
struct Receiver {
    static constexpr const char* address = "https://analytics.test/prod/analytics-receiver";
    static inline const HttpResponse receipt{.code = 200, .body = "{}"};

    void Open() {
        AnswerLocally(address, [this](const LocalRequest& request) {
            last = request;
            const auto events = JSONSerializer::Decode<Quovell::JSONArray>(*request.body);
            std::string& names = requests.emplace_back();
            for (const auto& node : *events) {
                const auto& event = dynamic_cast<const JSONHashtable&>(*node);
                names += (names.empty() ? "" : " ") + event.GetString("eventName");
                received.push_back(JSONSerializer::Encode(event));
            }
            return reply;
        });
    }

    std::optional<HttpResponse> reply = receipt; // none: it is silent
    std::vector<std::string> requests;           // each as the names of its events: "run_start run_death run_end"
    std::vector<std::string> received;           // the events themselves
    LocalRequest last;
};
