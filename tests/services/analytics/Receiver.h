#pragma once
#include "core/json/JSONSerializer.h"
#include "engine/io/LocalAnswers.h"

// An analytics receiver inside the test. Call Open() again after each restart of the game.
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

    std::optional<HttpResponse> reply = receipt; // without a value, the receiver never answers
    std::vector<std::string> requests; // the names of the events in each request: "run_start run_death run_end"
    std::vector<std::string> received; // all events as JSON
    LocalRequest last;
};
