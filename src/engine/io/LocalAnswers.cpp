#include "engine/io/LocalAnswers.h"
#include "engine/base/Shared.h"

namespace engine {

namespace {

struct LocalAnswers {
    // Descending, so that a prefix comes after the longer ones that begin with it.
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
