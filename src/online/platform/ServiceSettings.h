#pragma once
#include "core/Engine.h"

// How the world outside the program behaves. With the defaults the game needs no network, display or person. Each is a
// setting of the program: `--set login=Error`, or in a test `ServiceSettings::login.Set(...)`.
namespace ServiceSettings {

ENUMERATION(Login, Success, Error, Silent)
ENUMERATION(VideoAnswer, Ask, Watched, Aborted)

// The publisher's SDK
extern Setting<Login> login;
extern Setting<std::string> openId;
extern Setting<bool> hasExitDialog;

// Adverts
extern Setting<bool> rewardedReady;
extern Setting<VideoAnswer> rewardedAnswer;

// Pages that the game opens
extern Setting<std::string> storePage, registrationPage, documentsPage;

}
