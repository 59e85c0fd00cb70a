/*
 * Checks how addresses are escaped, which count as private, and how domains become ASCII.
 */
#include "engine/io/Urls.h"
#include <gmock/gmock.h>

using namespace engine;

namespace {

TEST(Urls, AreEscapedOnceOrLeftAlone) {
    // Scheme and host are put in standard form, port 80 is dropped as the default for http, and
    // "/a/.." cancels out. "%2F" is already escaped and stays, while a lone "%" becomes "%25".
    const std::pair<const char*, const char*> cases[] = {
        {"HTTP://example.com:80", "http://example.com/"},
        {"https://example.com/a/../b c/é?q=1 2&r=%2F&s=5%#top",
         "https://example.com/b%20c/%C3%A9?q=1%202&r=%2F&s=5%25#top"},
        {"mailto:help@example.com?subject=a b", "mailto:help@example.com?subject=a%20b"},
        {"no address", "no address"},
        {"", ""}};
    for (const auto& [address, escaped] : cases) EXPECT_EQ(Urls::Escaped(address), escaped);
    EXPECT_EQ(Urls::EscapePart("a-._~ &/é"), "a-._~%20%26%2F%C3%A9");
}

TEST(Urls, ArePrivateByHttpsOrOnThisVeryMachine) {
    for (const char* address :
         {"https://a.example/", "HTTPS://a.example", "http://127.0.0.1:8080/x", "http://localhost", "http://[::1]:1/"})
        EXPECT_TRUE(Urls::IsPrivate(address)) << address;
    for (const char* address :
         {"http://a.example/", "http://localhost.a.example/", "http://127.0.0.1:80@a.example/",
          "http://a.example/https://", "http://a.example#@localhost/", "ftp://localhost/", "/a", ""})
        EXPECT_FALSE(Urls::IsPrivate(address)) << address;
}

TEST(Urls, DomainsGetTheirAsciiForm) {
    EXPECT_EQ(Urls::DomainToAscii("Bücher.example"), "xn--bcher-kva.example");
    EXPECT_EQ(Urls::DomainToAscii("two..points"), std::nullopt);
}

}
