/*
 * Runs the login over real sockets, once with plain http and then over https with good and bad
 * certificates. Certificate makes a key and a self-signed certificate, and SecureServer shows it
 * to one client on its own thread and records the decrypted request. SocketTest drives the game's
 * frames until the login has ended. Heard then stops the server, and what it returns shows whether
 * anything was sent.
 */
#include "services/server/DeviceTest.h"
#include "services/server/ServerIdentifiers.h"
#include "support/LocalServer.h"
#include <arpa/inet.h>
#include <csignal>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <sys/socket.h>
#include <unistd.h>

// Tests the login with the network library and real sockets on this machine.
namespace {

// The deleter is a function pointer, so each owner names its freeing function, which must return
// void. That is why files use BIO_vfree and not BIO_free.
template <class T> using Owned = std::unique_ptr<T, void (*)(T*)>;

constexpr std::string_view loginReply = R"({"AccountId":"remote"})";

// A self-signed certificate for one host, such as "IP:127.0.0.1".
struct Certificate {
    explicit Certificate(const char* host) {
        X509* made = certificate.get();
        X509_set_version(made, X509_VERSION_3);
        X509_gmtime_adj(X509_getm_notBefore(made), -3600);
        X509_gmtime_adj(X509_getm_notAfter(made), 3600);
        X509_NAME_add_entry_by_txt(X509_get_subject_name(made), "O", MBSTRING_ASC,
                                   reinterpret_cast<const unsigned char*>("Test"), -1, -1, 0);
        // A self-signed certificate is its own issuer. The subject is copied here, so it must be
        // complete by now.
        X509_set_issuer_name(made, X509_get_subject_name(made));
        X509_set_pubkey(made, key.get());
        const Owned<X509_EXTENSION> name(X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, host),
                                         X509_EXTENSION_free);
        X509_add_ext(made, name.get(), -1);
        // The signature covers the names, the dates, the key and the extension, so it has to come
        // last.
        X509_sign(made, key.get(), EVP_sha256());
    }

    void WriteTo(const std::string& path) const {
        const Owned<BIO> file(BIO_new_file(path.c_str(), "w"), BIO_vfree);
        PEM_write_bio_X509(file.get(), certificate.get());
    }

    // Each certificate gets a fresh key, so two for the same host still differ. The forged case
    // relies on this.
    Owned<EVP_PKEY> key{EVP_EC_gen("P-256"), EVP_PKEY_free};
    Owned<X509> certificate{X509_new(), X509_free};
};

// Answers one login over https.
class SecureServer {
public:
    explicit SecureServer(const Certificate& shown) {
        SSL_CTX_use_certificate(m_context.get(), shown.certificate.get());
        SSL_CTX_use_PrivateKey(m_context.get(), shown.key.get());
        // The port stays 0, which lets the system choose a free one; getsockname reads it back.
        // Listening starts before the thread, so a client can connect even if Serve hasn't reached
        // accept4 yet.
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof address;
        auto* general = reinterpret_cast<sockaddr*>(&address);
        if (bind(m_listener, general, size) || listen(m_listener, 1) || getsockname(m_listener, general, &size))
            throw std::runtime_error("cannot start the secure server");
        m_port = ntohs(address.sin_port);
        m_thread = std::thread(&SecureServer::Serve, this);
    }
    // Heard must have been called before, because destroying a thread that hasn't been joined ends
    // the program.
    ~SecureServer() { close(m_listener); }

    std::string Address() const { return fmt::format("https://127.0.0.1:{}", m_port); }
    // Stops the server and returns all that it has received.
    std::string Heard() {
        // This wakes accept4 if no client ever came. Once the thread is joined, m_heard can be
        // read without a lock.
        shutdown(m_listener, SHUT_RDWR);
        m_thread.join();
        return m_heard;
    }

private:
    void Serve() {
        const int client = accept4(m_listener, nullptr, nullptr, SOCK_CLOEXEC);
        if (client < 0) return;
        const Owned<SSL> connection(SSL_new(m_context.get()), SSL_free);
        SSL_set_fd(connection.get(), client);
        char bytes[4096];
        int count = SSL_accept(connection.get());
        // A failed handshake leaves count at 0 or below, so nothing is read or answered. Otherwise
        // the closing brace of the JSON body marks the end of the request.
        while (count > 0 && !m_heard.ends_with('}'))
            if ((count = SSL_read(connection.get(), bytes, sizeof bytes)) > 0) m_heard.append(bytes, count);
        const std::string reply =
            fmt::format("HTTP/1.1 200 OK\r\nContent-Length: {}\r\n\r\n{}", loginReply.size(), loginReply);
        if (count > 0) SSL_write(connection.get(), reply.data(), int(reply.size()));
        // SSL_set_fd doesn't hand over the socket, so SSL_free won't close it.
        close(client);
    }

    const Owned<SSL_CTX> m_context{SSL_CTX_new(TLS_server_method()), SSL_CTX_free};
    const int m_listener = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    int m_port = 0;
    std::string m_heard;
    std::thread m_thread;
};

class SocketTest : public DeviceTest {
protected:
    SocketTest() {
        // Keeps a proxy set on the machine from taking over the local connections.
        setenv("no_proxy", "127.0.0.1", /*overwrite=*/true);
        std::signal(SIGPIPE, SIG_IGN); // the game closes the connection to a server that it doesn't trust
    }

    // Logs in. Each frame lasts only 0.2 ms of game time, so that the login doesn't time out on a busy machine.
    void LogInAt(std::string address) {
        ServiceSettings::gameServer.Set(std::move(address));
        SwitchOn();
        // The reference turns false when the routine has ended, which ends the loop.
        for (const Ref<Running> login = QVCoroutine::Start(Client().Login()); login;) RunFrames(1, 0.0002f);
    }
};

TEST_F(SocketTest, PlainHttpServesOnThisMachine) {
    LocalServer server;
    server.On("/user/login", {.body = std::string(loginReply)});
    LogInAt(server.Address("/"));
    EXPECT_EQ(Account::Current().Id(), ServerIdentifiers::DigestOf("remote"));
    EXPECT_EQ(server.Requests().at(0).headers.at("s").size(), 32u);
}

TEST_F(SocketTest, HttpsSendsNothingUnlessTheCertificateIsTrustedAndNamesTheHost) {
    const Certificate right("IP:127.0.0.1"), forged("IP:127.0.0.1"), otherHost("DNS:other.example");
    const struct {
        const char* name;
        const Certificate *shown, *trusted;
        bool isAccepted;
    } cases[] = {{"the right one", &right, &right, true},
                 {"a forged one", &forged, &right, false},
                 {"one of another host", &otherHost, &otherHost, false},
                 {"one that the system does not know", &right, nullptr, false}};
    // Each refusal has one cause: a key that isn't trusted, a trusted certificate with the wrong
    // name, or no trusted certificate.
    for (const auto& one : cases) {
        SCOPED_TRACE(one.name);
        const ExpectedErrors errors;
        const std::string authorities = one.trusted ? m_devices / "trusted.pem" : "";
        if (one.trusted) one.trusted->WriteTo(authorities);
        SettingBase::SetByName("certificates", authorities).value();

        SecureServer server(*one.shown);
        LogInAt(server.Address());
        const std::string heard = server.Heard();
        EXPECT_EQ(IsConnected(), one.isAccepted);
        if (one.isAccepted) EXPECT_THAT(heard, testing::StartsWith("POST /user/login "));
        else EXPECT_EQ(heard, "");
    }
}

}
