#include "common/messages/MessageCodec.h"
#include "common/messages/schema/GameDataMessages.h"
#include "content/configuration/MessageLoading.h"

// The recipe `configuration:` packs the game's tuning as the message that a server would send.
namespace content {
namespace {

void MakeConfiguration(Job& job) {
    GameServerAPI::GameData configuration;
    LoadMessage(GameServerAPI::GameData::s_type, &configuration, job.Source(), job);
    if (!job.Mistakes().empty()) return;
    job.AddAsset(job.Name(), "TextAsset",
                 Authored::Map({Field("m_bytes", MessageCodec::Encode(configuration).value())}));
}

const Recipe configuration("configuration", &MakeConfiguration);

}
}
