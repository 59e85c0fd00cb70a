#pragma once
#include <string>
#include <string_view>

// Functions for paths and web addresses as texts. None of them accesses the disk.
namespace engine::Paths {

// Joins two parts with one slash. "/b" counts as "b", so the result never leads out of the folder to the root.
std::string Join(std::string_view folder, std::string_view name);

// "saves/slot.1.bin" gives "saves".
std::string_view Folder(std::string_view path);
// "saves/slot.1.bin" gives "slot.1.bin".
std::string_view FileName(std::string_view path);
// "saves/slot.1.bin" gives "slot.1".
std::string_view Stem(std::string_view path);
// "saves/slot.1.bin" gives ".bin".
std::string_view Extension(std::string_view path);

// Returns whether a name is safe to join to a folder: it has no slash and is not "..". Check this for names that come
// from outside.
bool IsPlainName(std::string_view name);

}
