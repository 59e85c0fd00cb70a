#pragma once
#include "services/social/SocialPlatformApi.h"

// Reads the texts that the device's game services send. Their fields are lines.
namespace SocialMessages {

// "true", the player's id and his name; anything else in the first line means that nobody is signed in.
struct SignIn {
    bool isSignedIn = false;
    std::string userID, userName;
};
std::optional<SignIn> ReadSignIn(std::string_view message); // none if it is "true" without the other two

// A free line and the count, then five lines for each: id, name, score, source and picture.
struct Row {
    SocialScore score;
    std::string userName;
    SocialUserProfile::ProfileSource source{};
    std::uint64_t picture = 0;
};
// None for the count -1, which tells of a failure, and for a message that is cut or has a word in a number's place.
std::optional<std::vector<Row>> ReadLeaderboard(std::string_view message);

}
