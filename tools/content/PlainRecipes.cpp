/*
 * Makes a TextAsset from each plain text or byte file and a JSON file from each ".fsm" file;
 * constructing the static Recipe objects is what registers them.
 */
#include "content/Recipe.h"

// Recipes for files that are packed without changes.
namespace content {
namespace {

void MakeTextAsset(Job& job) {
    job.AddAsset(job.Name(), "TextAsset", Authored::Map({Field("m_bytes", job.Source().text)}));
}

void MakeStateMachineFile(Job& job) {
    job.AddFile(fmt::format("StateMachines/{}.json", job.Name()), job.Source().text);
}

const Recipe stateMachines(".fsm", &MakeStateMachineFile);
const Recipe plainFiles[] = {
    {".txt", &MakeTextAsset}, {".json", &MakeTextAsset}, {".xml", &MakeTextAsset}, {".bytes", &MakeTextAsset}};

}
}
