#include "engine/io/LocalAnswers.h"
#include "engine/base/Shared.h"

namespace engine {

namespace {

struct LocalAnswers {
    // In descending order: "host/a/b" comes before "host/a", so the longest fitting prefix is found first.
    std::map<std::string, LocalAnswer, std::greater<>> byPrefix;
};

}

void AnswerLocally(std::string_view prefix, LocalAnswer answer) {
    Shared<LocalAnswers>().byPrefix[std::string(prefix)] = std::move(answer);
}

LocalAnswer FindLocalAnswer(std::string_view address) {
    for (const auto& [prefix, answer] : Shared<LocalAnswers>().byPrefix)
        if (address.starts_with(prefix)) return answer;
    return {};
}

}
