#pragma once
#include "engine/io/HttpRequest.h"

namespace engine {

// A request as a function inside the program gets it.
struct LocalRequest {
    std::string address;
    std::optional<std::string> body; // of a POST
    HttpHeaders headers;
};
// Gives code, headers and body; or nothing, and the request runs into its time-out on the program's clock.
using LocalAnswer = std::function<std::optional<HttpResponse>(const LocalRequest&)>;

// From now on, in this world, requests to addresses that begin like this never reach the network. The longest prefix
// that fits wins, and giving one again replaces its function.
void AnswerLocally(std::string_view prefix, LocalAnswer answer);
// An empty function for an address that belongs to the network.
LocalAnswer FindLocalAnswer(std::string_view address);

}
