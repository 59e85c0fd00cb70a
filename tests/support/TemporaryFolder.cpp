#include "support/TemporaryFolder.h"
#include "engine/io/Files.h"
#include <cstdlib>
#include <filesystem>
#include <stdexcept>

TemporaryFolder::TemporaryFolder() : m_path(std::filesystem::temp_directory_path() / "zolt-vrisk-XXXXXX") {
    if (!mkdtemp(m_path.data())) throw std::runtime_error("cannot make the folder " + m_path);
}

TemporaryFolder::~TemporaryFolder() {
    (void)engine::Files::DeleteFolder(m_path); // it waits for what is still to be written there
}
