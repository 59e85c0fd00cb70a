#pragma once

// Simulates two servers inside the program: the download server for asset bundles, and a time server. Tests can replace
// their answers with AnswerLocally.
namespace LocalHosts {

void Open();

}
