/*
 * Answers HTTP requests on a loopback port, with one thread that accepts connections and one more
 * for each connection. A connection carries a single request: it is read, recorded, matched with a
 * handler by its path, and answered in the manner that the answer names. The mutex guards the
 * handlers, the recorded requests and the release flag, which these threads share with the test.
 */
#include "support/LocalServer.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include <arpa/inet.h>
#include <cstdlib>
#include <fmt/format.h>
#include <optional>
#include <stdexcept>
#include <sys/socket.h>
#include <unistd.h>

using namespace engine;

namespace {

// Returns false both when the client has closed its side and when reading fails, so that the loops
// of the callers end.
bool ReceiveMore(int socket, std::string& bytes) {
    char buffer[16384];
    const ssize_t count = recv(socket, buffer, sizeof buffer, 0);
    if (count > 0) bytes.append(buffer, count);
    return count > 0;
}

bool SendAll(int socket, std::string_view bytes) {
    // Without MSG_NOSIGNAL, sending to a client that has hung up would raise SIGPIPE and end the
    // test program.
    return send(socket, bytes.data(), bytes.size(), MSG_NOSIGNAL) == ssize_t(bytes.size());
}

LocalServer::Request ParseHead(std::string_view head) {
    const std::vector<std::string> lines = SplitLines(head);
    const std::vector<std::string> words = Split(lines.at(0), ' ');
    const std::size_t question = words.at(1).find('?');
    // "/time?zone=1" gives the path "/time" and the query "zone=1". Without a question mark,
    // find() returns npos and the path is the whole word.
    LocalServer::Request request{.method = words[0], .path = words[1].substr(0, question)};
    if (question != std::string::npos) request.query = words[1].substr(question + 1);
    for (std::size_t i = 1; i < lines.size(); ++i) {
        const std::size_t colon = lines[i].find(':');
        request.headers.emplace(lines[i].substr(0, colon), Trimmed(lines[i].substr(colon + 1)));
    }
    return request;
}

std::optional<LocalServer::Request> Receive(int socket) {
    constexpr std::string_view emptyLine = "\r\n\r\n";
    std::string bytes;
    while (!bytes.contains(emptyLine))
        if (!ReceiveMore(socket, bytes)) return {};
    const std::size_t headSize = bytes.find(emptyLine);
    LocalServer::Request request = ParseHead(bytes.substr(0, headSize));
    // The last read may have brought the start of the body along with the head, so only the
    // remainder is still to be received.
    request.body = bytes.substr(headSize + emptyLine.size());
    const auto length = request.headers.find("Content-Length");
    while (length != request.headers.end() && request.body.size() < ParseNumber<std::size_t>(length->second))
        if (!ReceiveMore(socket, request.body)) return {};
    return request;
}

std::string HeadOf(const LocalServer::Answer& answer) {
    std::string head = fmt::format("HTTP/1.1 {} Answer\r\nConnection: close\r\n", answer.code);
    // An endless body has no length to announce; the client has to read until the connection
    // closes.
    if (answer.manner != LocalServer::Manner::NeverEnds)
        head += fmt::format("Content-Length: {}\r\n", answer.body.size());
    for (const auto& [name, value] : answer.headers) head += fmt::format("{}: {}\r\n", name, value);
    return head + "\r\n";
}

}

LocalServer::LocalServer() : m_listener(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
    // The port is left at 0, which lets the system pick a free one. getsockname() then writes the
    // chosen port into the address.
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    auto* general = reinterpret_cast<sockaddr*>(&address);
    if (bind(m_listener, general, size) || listen(m_listener, SOMAXCONN) || getsockname(m_listener, general, &size))
        throw std::runtime_error("cannot start the local server");
    m_port = ntohs(address.sin_port);
    m_acceptor = std::thread(&LocalServer::Accept, this);
}

LocalServer::~LocalServer() {
    // Makes the blocked accept4() fail, which ends the accepting thread. Once it is joined, the
    // two lists no longer change and can be walked without a lock.
    shutdown(m_listener, SHUT_RDWR);
    m_acceptor.join();
    // Threads may be blocked on their socket or waiting for the release. Both must be ended before
    // the joins, or these would hang.
    for (const int socket : m_sockets) shutdown(socket, SHUT_RDWR);
    Release();
    for (std::thread& server : m_servers) server.join();
    for (const int socket : m_sockets) close(socket);
    close(m_listener);
}

std::string LocalServer::Address(std::string_view path) const {
    return fmt::format("http://127.0.0.1:{}{}", m_port, path);
}

void LocalServer::On(std::string path, Answer answer) {
    Handle(std::move(path), [answer = std::move(answer)](const Request&) { return answer; });
}

void LocalServer::Handle(std::string path, Handler handler) {
    const std::lock_guard lock(m_mutex);
    m_handlers[std::move(path)] = std::move(handler);
}

void LocalServer::Release() {
    const std::lock_guard lock(m_mutex);
    m_released = true;
    m_releasing.notify_all();
}

std::vector<LocalServer::Request> LocalServer::Requests() const {
    const std::lock_guard lock(m_mutex);
    return m_requests;
}

void LocalServer::Accept() {
    for (int socket; (socket = accept4(m_listener, nullptr, nullptr, SOCK_CLOEXEC)) >= 0;) {
        m_sockets.push_back(socket);
        m_servers.emplace_back(&LocalServer::Serve, this, socket);
    }
}

void LocalServer::Serve(int socket) {
    if (const std::optional<Request> request = Receive(socket)) Send(socket, AnswerTo(*request));
    // The socket is only shut down here and closed in the destructor. If it were closed now, the
    // system could give its number to another connection while m_sockets still lists it.
    shutdown(socket, SHUT_RDWR);
}

LocalServer::Answer LocalServer::AnswerTo(const Request& request) {
    // The lock is held while the handler runs, which keeps handlers from overlapping. As the mutex
    // is recursive, a handler may itself call Requests() or Release().
    const std::lock_guard lock(m_mutex);
    m_requests.push_back(request);
    const auto handler = m_handlers.find(m_handlers.contains(request.path) ? request.path : "");
    return handler == m_handlers.end() ? Answer{.code = 404} : handler->second(request);
}

void LocalServer::Send(int socket, const Answer& answer) {
    const std::string_view body = answer.body;
    if (answer.manner == Manner::HangsUp) return;
    if (answer.manner == Manner::WaitsForRelease) WaitForRelease();
    // The head announces the full length, but only half of the body goes with it: of "noon", first
    // "no" and later "on". A client can thus tell that a broken-off answer is incomplete.
    SendAll(socket, HeadOf(answer).append(body.substr(0, body.size() / 2)));
    if (answer.manner == Manner::BreaksOff) return;
    if (answer.manner == Manner::Stalls) WaitForRelease();
    bool listening = SendAll(socket, body.substr(body.size() / 2));
    while (listening && answer.manner == Manner::NeverEnds) listening = SendAll(socket, body);
}

void LocalServer::WaitForRelease() {
    std::unique_lock lock(m_mutex);
    // The wait gives up the mutex once, so the caller must not hold it already. The flag stays
    // set, so later calls return immediately.
    m_releasing.wait(lock, [this] { return m_released; });
}
