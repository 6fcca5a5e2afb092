/*
 * Reads and writes whole files through a serializer that is chosen once, by the form given to the
 * constructor. Writing wraps the content and hands it to the engine; reading unwraps it and checks
 * its form, and content that fails the check is kept aside and reads as nothing. The calls without
 * a name take the path as the file itself, those with a name take it as a folder.
 */
#include "foundation/storage/file_persistency.h"

#include <algorithm>
#include <cstdint>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/device/files.h"

namespace foundation {
namespace {

// A binary file holds one array of bytes as its only object: a stream header, the array's record with its length in
// four bytes, little-endian, the bytes, and an end record.
constexpr std::string_view ArrayHeader(
    "\x00\x01\x00\x00\x00\xff\xff\xff\xff\x01\x00\x00\x00\x00\x00\x00\x00"  // header: root 1, no calls, version 1.0
    "\x0f\x01\x00\x00\x00",                                                 // array of a primitive type, object 1
    22);
// The header's 22 bytes, four for the length and one for the type put the content at offset 27.
// With the end mark, an empty content takes 28 bytes.
constexpr std::size_t ContentStart = ArrayHeader.size() + 5;
constexpr char ByteType = 2;
constexpr char End = 11;

// Both serializers are stateless and shared. As statics they outlive the FilePersistency objects
// that keep a reference to them.
const ISerializer& SerializerOf(FilePersistency::Form form) {
    static const JsonSerializer json;
    static const BinarySerializer binary;
    if (form == FilePersistency::Form::Json) return json;
    return binary;
}

}  // namespace

std::optional<std::string> JsonSerializer::DeserializeObject(std::string_view stored) const {
    // Only checks the syntax and returns the text untouched, so spacing and the order of keys
    // survive. An empty file is no JSON and is refused.
    if (!nlohmann::json::accept(stored)) return std::nullopt;
    return std::string(stored);
}

std::string BinarySerializer::SerializeObject(std::string_view content) const {
    std::string stored;
    stored.reserve(ContentStart + content.size() + 1);
    stored += ArrayHeader;
    for (int shift = 0; shift < 32; shift += 8) {
        // The cast to char keeps the lowest eight bits of each shift: a length of 300 is written
        // as 0x2c, 0x01, 0, 0.
        stored += static_cast<char>(static_cast<std::uint32_t>(content.size()) >> shift);
    }
    stored += ByteType;
    stored += content;
    stored += End;
    return stored;
}

std::optional<std::string> BinarySerializer::DeserializeObject(std::string_view stored) const {
    // The size is tested first, since the reads below rely on at least 28 bytes.
    if (stored.size() < ContentStart + 1 || !stored.starts_with(ArrayHeader)) return std::nullopt;
    std::uint32_t length = 0;
    for (std::size_t i = 0; i < 4; ++i) {
        // Without the cast to unsigned char, a byte from 0x80 up could be negative and spoil the
        // higher bits of the length.
        length |= std::uint32_t{static_cast<unsigned char>(stored[ArrayHeader.size() + i])} << (8 * i);
    }
    // The size must match exactly: a length of 300 needs a file of 328 bytes. One that is cut
    // short or has bytes appended is refused.
    if (stored.size() != ContentStart + std::size_t{length} + 1 || stored[ContentStart - 1] != ByteType ||
        stored.back() != End) {
        return std::nullopt;
    }
    return std::string(stored.substr(ContentStart, length));
}

FilePersistency::FilePersistency(std::string filepath, Form form)
    : filepath_(std::move(filepath)), serializer_(SerializerOf(form)) {}

void FilePersistency::Write(std::string_view content) const {
    engine::WriteFile(filepath_, serializer_.SerializeObject(content));
}

void FilePersistency::Write(std::string_view name, std::string_view content) const {
    engine::WriteFile(GetFullPath(name), serializer_.SerializeObject(content));
}

bool FilePersistency::Delete() const {
    return engine::DeleteFile(filepath_);
}

bool FilePersistency::Delete(std::string_view name) const {
    return engine::DeleteFile(GetFullPath(name));
}

std::string FilePersistency::GetFullPath(std::string_view name) const {
    // Every call with a name passes through here, so the check can't be missed. The message quotes
    // at most 100 bytes of the name.
    if (!IsPlainName(name)) throw std::invalid_argument("not a plain file name: " + std::string(name.substr(0, 100)));
    return filepath_ + "/" + std::string(name);
}

bool FilePersistency::IsPlainName(std::string_view name) {
    constexpr std::size_t longest = 200;
    // The cast lets UTF-8 bytes pass; as negative chars they would count as control characters.
    const auto odd = [](char c) { return static_cast<unsigned char>(c) < 0x20 || c == 0x7f || c == '/' || c == '\\'; };
    // Refusing a leading dot rules out "." and ".." as well as hidden files.
    return !name.empty() && name.size() <= longest && name.front() != '.' && std::ranges::none_of(name, odd);
}

std::optional<std::string> FilePersistency::ReadPath(const std::string& path) const {
    const auto stored = engine::ReadFile(path);
    if (!stored) return std::nullopt;
    auto content = serializer_.DeserializeObject(*stored);
    // A missing file returned above without a report. The caller gets nothing in either case and
    // can't tell them apart.
    if (!content) engine::KeepDamagedFileAside(path, "its content is not of the expected form");
    return content;
}

// For ReadObject, when the file holds valid JSON that doesn't convert to the wanted type.
void FilePersistency::KeepAside(std::string_view reason) const {
    engine::KeepDamagedFileAside(filepath_, reason);
}

}  // namespace foundation
