#pragma once

// The hosts that are answered inside the program from its start: a content network with the external bundles of our
// own content, and a time host that reads the device's clock. A test gives one another answer with AnswerLocally and
// the same address.
namespace LocalHosts {

void Open();

}
