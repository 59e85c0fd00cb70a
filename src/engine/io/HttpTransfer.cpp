/*
 * Leads one request to its answer. StartIfDue picks the source by the address: a function inside
 * the program, an HttpConnection or a file. Files and local answers set m_outcome without a
 * connection; a connection is asked for its outcome in Deliver. Finish stores the response, drops
 * the connection and calls onDone. Once m_done is set, Finish and Abort do nothing more, so a
 * callback may abort its own request.
 */
#include "engine/io/HttpTransfer.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/io/FileReader.h"
#include "engine/io/HttpConnection.h"
#include "engine/io/Urls.h"

namespace engine {

namespace {

constexpr std::size_t blockSize = 4096;
constexpr int firstErrorCode = 400;
// A LocalAnswer that returns nothing imitates a server that never replies. The request then times out after this time,
// unless it has its own time limit.
constexpr int longestSilenceSeconds = 30;
constexpr std::string_view notPrivate = "The address must begin with https://";

}

HttpTransfer::HttpTransfer(std::string address, std::optional<std::string> body, HttpOptions options)
    : m_address(std::move(address)), m_body(std::move(body)), m_options(std::move(options)),
      m_madeInFrame(Clock::Frame()) {}

// Defined here because the header only declares HttpConnection, and unique_ptr needs the complete
// type to delete it.
HttpTransfer::~HttpTransfer() = default;

float HttpTransfer::Progress() const { return m_done ? 1 : m_connection ? m_connection->Progress() : 0; }

void HttpTransfer::Abort() {
    if (m_done) return;
    m_done = true;
    m_response = {.error = "The request was given up"};
    m_connection.reset();
}

// The order of the cases matters. Local answers come before the check of the scheme, so they can
// also stand in for plain http addresses.
void HttpTransfer::StartIfDue(void* multiHandle) {
    if (m_done || m_connection || m_madeInFrame == Clock::Frame()) return;
    // Set after a LocalAnswer has returned nothing. Without this branch, that function would be
    // asked again in every frame.
    if (m_silentUntil) {
        if (Clock::UnscaledTime() >= *m_silentUntil) m_outcome = {.error = "The request has timed out"};
    } else if (m_address.empty()) m_outcome = {.error = "The request has no address"};
    else if (const LocalAnswer answer = FindLocalAnswer(m_address)) AskLocally(answer);
    else if (Urls::IsPrivate(m_address))
        m_connection = std::make_unique<HttpConnection>(multiHandle, m_address, m_body, m_options);
    else if (Urls::IsWeb(m_address)) m_outcome = {.error = std::string(notPrivate)};
    else if (m_options.allowFiles && !m_body) m_outcome = ReadFile();
    else m_outcome = {.error = "The address is neither http nor https"};
}

void HttpTransfer::AskLocally(const LocalAnswer& answer) {
    try {
        m_outcome = answer({m_address, m_body, m_options.headers});
    } catch (const std::exception&) {
        LogCaught("a host inside the program");
        m_outcome = {.error = "The host has failed"};
    }
    // An answer with code 404 keeps its body but gets the error "HTTP error 404", so Deliver
    // doesn't pass the body to onBlock.
    if (!m_outcome)
        m_silentUntil =
            Clock::UnscaledTime() + (m_options.timeoutSeconds > 0 ? m_options.timeoutSeconds : longestSilenceSeconds);
    else if (std::ssize(m_outcome->body) > m_options.maxBytes)
        m_outcome = {.error = std::string(HttpConnection::tooLong)};
    else if (m_outcome->code >= firstErrorCode) m_outcome->error = fmt::format("HTTP error {}", m_outcome->code);
}

HttpResponse HttpTransfer::ReadFile() const {
    Result<FileReader> file = FileReader::Open(Urls::FilePath(m_address));
    if (!file) return {.error = file.error()};
    // Checked before reading, so a file over the limit is not loaded into memory.
    if (file->Size() > m_options.maxBytes) return {.error = std::string(HttpConnection::tooLong)};
    Result<std::string> bytes = file->Read(file->Size());
    if (!bytes) return {.error = bytes.error()};
    return {.code = 200, .body = std::move(*bytes)};
}

void HttpTransfer::Deliver() {
    if (m_connection && m_options.onBlock) HandOverBlocks(m_connection->TakeArrived());
    // onBlock may just have ended the request, which resets m_connection. Then m_outcome stays
    // empty and nothing more is reported.
    if (m_connection) m_outcome = m_connection->TakeOutcome();
    if (!m_outcome) return;
    if (m_options.onBlock && !m_outcome->Failed()) HandOverBlocks(std::exchange(m_outcome->body, {}));
    Finish(std::move(*m_outcome));
}

void HttpTransfer::HandOverBlocks(std::string_view bytes) {
    // 10000 bytes arrive as blocks of 4096, 4096 and 1808. The loop tests m_done because onBlock
    // may abort the request.
    for (std::size_t at = 0; at < bytes.size() && !m_done; at += blockSize) {
        bool taken = false;
        try {
            taken = m_options.onBlock(bytes.substr(at, blockSize));
        } catch (const std::exception&) {
            LogCaught("the receiver of a download");
        }
        if (!taken) Finish({.error = "The receiver has ended the download"});
    }
}

void HttpTransfer::Finish(HttpResponse response) {
    if (m_done) return;
    m_done = true;
    m_response = std::move(response);
    m_connection.reset();
    // Leaves the query behind "?" out of the log.
    const std::string_view place = std::string_view(m_address).substr(0, m_address.find('?'));
    if (m_response.error == HttpConnection::tooLong)
        LogWarning("{} was refused: it has more than {} bytes.", place, m_options.maxBytes);
    else if (m_response.error == notPrivate) LogWarning("{} was not asked. {}", place, notPrivate);
    try {
        if (m_options.onDone) m_options.onDone(m_response);
    } catch (const std::exception&) {
        LogCaught("the answer to a request");
    }
}

// The response stays readable. The caller must hold its own reference meanwhile, because
// destroying a callback can release the HttpRequest that owns this transfer.
void HttpTransfer::Retire() {
    Abort();
    m_options = {};
    m_body.reset();
}

}
