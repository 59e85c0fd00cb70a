/*
 * Checks, normalizes and escapes web addresses. Escaped first replaces forbidden characters and
 * then lets the URL parser of libcurl bring the result into its normal form. IsPrivate judges the
 * parts of that form, while IsWeb only looks at the first characters. DomainToAscii is separate
 * and uses ICU.
 */
#include "engine/io/Urls.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"
#include "engine/text/Unicode.h"
#include <curl/curl.h>
#include <memory>
#include <unicode/idna.h>

namespace engine::Urls {

namespace {

bool IsUnreserved(char byte) {
    return (byte >= 'A' && byte <= 'Z') || (byte >= 'a' && byte <= 'z') || (byte >= '0' && byte <= '9') ||
           std::string_view("-._~").contains(byte);
}

// The cast keeps bytes from 128 on from becoming negative numbers. A space becomes "%20".
std::string EscapeByte(char byte) { return "%" + ToHexText(std::uint8_t(byte), 2); }

// Escapes characters that are not allowed in an address. Keeps "/", "?" and the like, and characters that are already
// escaped.
std::string EscapeForbidden(std::string_view address) {
    std::string escaped;
    for (std::size_t at = 0; at < address.size(); ++at) {
        const char byte = address[at];
        // A "%" without two hex digits behind it is escaped itself: "100%" becomes "100%25", but
        // "%20" stays.
        const bool beginsEscape = byte == '%' && at + 2 < address.size() && ParseHex(address.substr(at + 1, 2));
        if (IsUnreserved(byte) || beginsEscape || std::string_view(":/?#[]@!$&'()*+,;=").contains(byte))
            escaped += byte;
        else escaped += EscapeByte(byte);
    }
    return escaped;
}

// Returns a part of an address. For CURLUPART_URL, returns the whole address in its normal form, without steps such as
// "..".
std::optional<std::string> PartOf(const std::string& address, CURLUPart part) {
    const std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parts(curl_url(), curl_url_cleanup);
    char* text = nullptr;
    // The flag also accepts schemes that libcurl can't transfer. Without it, parsing such
    // addresses would fail.
    if (curl_url_set(parts.get(), CURLUPART_URL, address.c_str(), CURLU_NON_SUPPORT_SCHEME) != CURLUE_OK) return {};
    if (curl_url_get(parts.get(), part, &text, CURLU_NO_DEFAULT_PORT) != CURLUE_OK) return {};
    // The text is copied into the result before the temporary pointer frees it.
    return std::unique_ptr<char, decltype(&curl_free)>(text, curl_free).get();
}

}

bool IsWeb(std::string_view address) {
    return EqualIgnoringCase(address.substr(0, 7), "http://") || EqualIgnoringCase(address.substr(0, 8), "https://");
}

bool IsPrivate(std::string_view address) {
    const std::string sent = Escaped(address);
    const std::optional<std::string> scheme = PartOf(sent, CURLUPART_SCHEME), host = PartOf(sent, CURLUPART_HOST);
    return scheme == "https" || (scheme == "http" && (host == "127.0.0.1" || host == "localhost" || host == "[::1]"));
}

std::string_view FilePath(std::string_view address) {
    constexpr std::string_view scheme = "file://";
    return address.substr(address.starts_with(scheme) ? scheme.size() : 0);
}

std::string Escaped(std::string_view address) {
    const std::string escaped = EscapeForbidden(Trimmed(address));
    if (EqualIgnoringCase(escaped.substr(0, 7), "mailto:")) return escaped; // a mail address has no host to parse
    return PartOf(escaped, CURLUPART_URL).value_or(std::string(address));
}

// Escapes "%" too, so apply it only once: a second pass turns "a%26b" into "a%2526b".
std::string EscapePart(std::string_view text) {
    std::string escaped;
    for (const char byte : text) escaped += IsUnreserved(byte) ? std::string(1, byte) : EscapeByte(byte);
    return escaped;
}

std::optional<std::string> DomainToAscii(std::string_view domain) {
    UErrorCode status = U_ZERO_ERROR;
    // Nontransitional processing keeps "ß" as a letter of its own instead of turning it into "ss".
    const std::unique_ptr<icu::IDNA> rules(icu::IDNA::createUTS46Instance(UIDNA_NONTRANSITIONAL_TO_ASCII, status));
    if (U_FAILURE(status)) return {};
    std::string ascii;
    icu::StringByteSink sink(&ascii);
    icu::IDNAInfo findings;
    rules->nameToASCII_UTF8(domain, sink, findings, status);
    // ICU reports an invalid domain in the findings, not in the status, so both must be checked.
    if (U_FAILURE(status) || findings.hasErrors()) return {};
    return ascii;
}

}
