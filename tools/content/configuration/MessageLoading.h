#pragma once
#include "common/messages/Message.h"
#include "content/Recipe.h"

namespace content {

// Fills a server message from a map of its fields. Enumerations are written by name. Mistakes are reported to the job.
void LoadMessage(const MessageType& type, void* message, const Authored& data, Job& job);

}
