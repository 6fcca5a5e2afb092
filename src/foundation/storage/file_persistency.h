#pragma once

#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <string_view>

namespace foundation {

// How contents stand in a file.
class ISerializer {
public:
    virtual ~ISerializer() = default;
    virtual std::string SerializeObject(std::string_view content) const = 0;
    // Nothing when the bytes are not of this form.
    virtual std::optional<std::string> DeserializeObject(std::string_view stored) const = 0;
};

// The contents are JSON text and stand in the file as they are.
class JsonSerializer final : public ISerializer {
public:
    std::string SerializeObject(std::string_view content) const override { return std::string(content); }
    std::optional<std::string> DeserializeObject(std::string_view stored) const override;
};

// Any bytes, between a header that tells their number and an end mark, so that a file cut short is noticed.
class BinarySerializer final : public ISerializer {
public:
    std::string SerializeObject(std::string_view content) const override;
    std::optional<std::string> DeserializeObject(std::string_view stored) const override;
};

// One file, or a folder of named files, in one form. A missing file reads as nothing. So does a damaged one, which is
// reported and kept aside. Writing replaces the whole file in one step. Errors of the disk are thrown as
// engine::FileError, and a name that would lead out of the folder as std::invalid_argument.
// Callable from any thread, as long as no two write the same file.
class FilePersistency {
public:
    enum class Form { Json, Binary };

    FilePersistency(std::string filepath, Form form);

    std::optional<std::string> Read() const { return ReadPath(filepath_); }
    std::optional<std::string> Read(std::string_view name) const { return ReadPath(GetFullPath(name)); }
    void Write(std::string_view content) const;
    void Write(std::string_view name, std::string_view content) const;
    bool Delete() const;
    bool Delete(std::string_view name) const;
    std::string GetFullPath(std::string_view name) const;

    // For records that nlohmann::json converts; include <nlohmann/json.hpp> where these are called.
    template <class T, class Json = nlohmann::json>
    std::optional<T> ReadObject() const {
        const auto content = Read();
        if (!content) return std::nullopt;
        try {
            return Json::parse(*content).template get<T>();
        } catch (const typename Json::exception& error) {
            KeepAside(error.what());
            return std::nullopt;
        }
    }
    template <class T, class Json = nlohmann::json>
    void WriteObject(const T& object) const {
        Write(Json(object).dump());
    }

    // Whether a name that came from outside can be the name of a file in a folder: it is one plain name and no path.
    static bool IsPlainName(std::string_view name);

private:
    std::optional<std::string> ReadPath(const std::string& path) const;
    void KeepAside(std::string_view reason) const;

    std::string filepath_;
    const ISerializer& serializer_;
};

}  // namespace foundation
