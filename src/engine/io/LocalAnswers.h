#pragma once
#include "engine/io/HttpRequest.h"

namespace engine {

// An HTTP request that the program itself answers, without the network.
struct LocalRequest {
    std::string address;
    std::optional<std::string> body; // only set for a POST request
    HttpHeaders headers;
};
// Answers an HTTP request in place of a server, without the network. If the function returns nothing, the request times
// out.
using LocalAnswer = std::function<std::optional<HttpResponse>(const LocalRequest&)>;

// From now on, `answer` gets all requests to addresses with this prefix, in place of the network. If several prefixes
// fit, the longest one counts.
void AnswerLocally(std::string_view prefix, LocalAnswer answer);
// Returns the function that answers requests to this address in place of a server, or an empty function if there is
// none.
LocalAnswer FindLocalAnswer(std::string_view address);

}
