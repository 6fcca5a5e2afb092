#include "server/document.h"

#include <google/protobuf/message.h>

#include <algorithm>
#include <filesystem>
#include <set>
#include <stdexcept>
#include <utility>

#include "engine/device/files.h"
#include "protocol/cluster/hooks/protos/intermediate.pb.h"
#include "protocol/codec.h"

namespace server {
namespace {

using google::protobuf::Message;

constexpr char Extension[] = ".record";

// Names may come from a request, so they must not lead anywhere else.
bool IsSafe(const std::string& name) {
    const bool plain = std::all_of(name.begin(), name.end(), [](unsigned char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '-' || c == '_' ||
               c == '/';
    });
    return plain && !name.empty() && name.size() < 200 && name.front() != '/' && name.back() != '/' &&
           name.find("//") == std::string::npos;
}

}  // namespace

Message& Document::Part(const Message& type) {
    Content& content = parts_[type.GetTypeName()];
    if (!content.Live) {
        content.Live.reset(type.New());
        const std::string problem = protocol::DecodeInto(*content.Live, content.Saved);
        if (!problem.empty()) throw std::runtime_error(problem);
    }
    return *content.Live;
}

bool Document::HasChanged() const {
    return isNew_ || std::any_of(parts_.begin(), parts_.end(), [](const auto& part) {
               return part.second.Live && protocol::Encode(*part.second.Live) != part.second.Saved;
           });
}

void Document::Revert() {
    for (auto& [type, content] : parts_) {
        if (content.Live) protocol::DecodeInto(*content.Live, content.Saved);
    }
}

std::string Document::Serialize() const {
    protos::v1::Intermediate file;
    for (const auto& [type, content] : parts_) {
        auto& value = *file.add_values();
        value.set_type_url("type.googleapis.com/" + type);
        value.set_value(content.Live ? protocol::Encode(*content.Live) : content.Saved);
    }
    return file.SerializeAsString();
}

void Document::MarkSaved() {
    for (auto& [type, content] : parts_) {
        if (content.Live) content.Saved = protocol::Encode(*content.Live);
    }
    isNew_ = false;
}

void Document::Parse(const std::string& bytes) {
    protos::v1::Intermediate file;
    const std::string problem = protocol::DecodeInto(file, bytes);
    if (!problem.empty()) throw std::runtime_error(problem);
    for (auto& value : *file.mutable_values()) {
        const std::string& url = value.type_url();
        parts_[url.substr(url.rfind('/') + 1)].Saved = std::move(*value.mutable_value());
    }
}

DocumentStore::DocumentStore(std::string folder) : folder_(std::move(folder)) {
    engine::MakeFolder(folder_);
}

std::string DocumentStore::PathOf(const std::string& name) const {
    return folder_ + "/" + name + Extension;
}

Document* DocumentStore::Find(const std::string& name) {
    if (!IsSafe(name) || std::find(deleted_.begin(), deleted_.end(), name) != deleted_.end()) return nullptr;
    auto found = documents_.find(name);
    if (found == documents_.end()) {
        Document document;
        if (!engine::ReadFileInto(PathOf(name), [&](const std::string& bytes) { document.Parse(bytes); }))
            return nullptr;
        found = documents_.emplace(name, std::move(document)).first;
    }
    touched_.push_back(name);
    return &found->second;
}

Document& DocumentStore::Open(const std::string& name) {
    if (Document* document = Find(name)) return *document;
    if (!IsSafe(name)) throw std::invalid_argument("No name for a document: " + name);
    std::erase(deleted_, name);
    touched_.push_back(name);
    Document& document = documents_[name] = Document();
    document.isNew_ = true;
    return document;
}

void DocumentStore::Delete(const std::string& name) {
    if (Find(name)) deleted_.push_back(name);
}

std::vector<std::string> DocumentStore::Names(const std::string& folder) {
    std::set<std::string> names;
    std::error_code missing;
    for (const auto& entry : std::filesystem::directory_iterator(folder_ + "/" + folder, missing)) {
        if (entry.path().extension() == Extension) names.insert(folder + "/" + entry.path().stem().string());
    }
    for (const auto& [name, document] : documents_) {
        const bool isInside = name.starts_with(folder + "/") && name.rfind('/') == folder.size();
        if (document.isNew_ && isInside) names.insert(name);
    }
    for (const std::string& name : deleted_) names.erase(name);
    return {names.begin(), names.end()};
}

bool DocumentStore::HasChanges() const {
    return !deleted_.empty() || std::any_of(touched_.begin(), touched_.end(), [this](const std::string& name) {
        const auto found = documents_.find(name);
        return found != documents_.end() && found->second.HasChanged();
    });
}

void DocumentStore::Commit() {
    for (const std::string& name : std::set(touched_.begin(), touched_.end())) {
        const auto found = documents_.find(name);
        if (found == documents_.end() || !found->second.HasChanged()) continue;
        const std::string path = PathOf(name);
        engine::MakeFolder(path.substr(0, path.rfind('/')));
        engine::WriteFile(path, found->second.Serialize(), engine::FileAccess::OwnerOnly);
        found->second.MarkSaved();
    }
    touched_.clear();
    for (const std::string& name : std::exchange(deleted_, {})) {
        engine::DeleteFile(PathOf(name));
        documents_.erase(name);
    }
}

void DocumentStore::Revert() {
    for (const std::string& name : std::exchange(touched_, {})) {
        const auto found = documents_.find(name);
        if (found == documents_.end()) continue;
        if (found->second.isNew_) {
            documents_.erase(found);
        } else {
            found->second.Revert();
        }
    }
    deleted_.clear();
}

}  // namespace server
