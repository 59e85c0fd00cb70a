#pragma once
#include "common/messages/Message.h"
#include "content/Recipe.h"

namespace content {

// Fills a message of the server from a map of its fields, enumerations by name. What does not fit is the job's mistake.
void LoadMessage(const MessageType& type, void* message, const Authored& data, Job& job);

}
