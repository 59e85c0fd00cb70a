#pragma once
#include "services/social/SocialPlatformApi.h"

// Parses messages from the device's game services. Each line of a message is a field.
namespace SocialMessages {

// A sign-in message has three lines: "true", the player's id and the player's name. If the first line is not "true",
// nobody is signed in.
struct SignIn {
    bool isSignedIn = false;
    std::string userID, userName;
};
// If nobody is signed in, returns a SignIn with isSignedIn = false. Returns nothing if the message is incomplete.
std::optional<SignIn> ReadSignIn(std::string_view message);

// A player's row in a leaderboard. The device's game services send each row as five lines of text: id, name, score,
// source and picture.
struct Row {
    SocialScore score;
    std::string userName;
    SocialUserProfile::ProfileSource source{};
    std::uint64_t picture = 0;
};
// The second line of the message is the number of rows, or -1 after a failure; the first is ignored. Returns nothing if
// the message can't be read.
std::optional<std::vector<Row>> ReadLeaderboard(std::string_view message);

}
