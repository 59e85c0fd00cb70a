/*
 * Joins the folder and the relative path to an absolute path, turns it into a file URI and fetches
 * that with an HttpRequest that is allowed to read files. A failure is logged and still produces a
 * File, so callers have to check for an empty text.
 */
#include "spare/core/json/JSONExtensions.h"
#include "core/logging/QVOutput.h"
#include "engine/io/Folders.h"
#include "engine/io/HttpRequest.h"
#include "engine/io/Paths.h"
#include "spare/core/files/FileUtilities.h"
#include <filesystem>

namespace Quovell::JSONExtensions {

// The parameters are taken by value because a coroutine keeps its own copies of them, while
// references could dangle after a suspension.
RoutineOf<File> ImportJsonFile(std::string relativePath, std::string folder) {
    const std::string path =
        Paths::Join(std::filesystem::absolute(folder.empty() ? Folders::Package() : folder).native(), relativePath);
    // Only the address is simplified. The returned File carries `path` as it was joined.
    const std::string address = FileUtilities::SanitiseUnixPath(FileUtilities::GetPathWithLocalFileUri(path));
    const HttpRequest request = HttpRequest::Get(address, {.allowFiles = true});
    co_await request;
    const HttpResponse& response = request.Response();
    if (response.Failed()) QVOutput::LogError("JSON file \"{}\" could not be read: {}", address, response.error);
    co_return File{std::string(response.Failed() ? "" : response.Text()), path};
}

}
