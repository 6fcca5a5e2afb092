#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace google::protobuf {
class Message;
}

namespace server {

// What belongs together and is saved together: one message of each type that somebody asked for. An account is a
// document, and so is a guild.
class Document {
public:
    // The document's message of this type, empty at first. Write to it as you like; it is saved with the request.
    template <class T>
    T& Get() {
        return static_cast<T&>(Part(T::default_instance()));
    }

private:
    friend class DocumentStore;
    struct Content {
        std::shared_ptr<google::protobuf::Message> Live;  // null until asked for
        std::string Saved;
    };

    google::protobuf::Message& Part(const google::protobuf::Message& type);
    bool HasChanged() const;
    void Revert();
    std::string Serialize() const;
    void MarkSaved();
    void Parse(const std::string& bytes);

    std::map<std::string, Content, std::less<>> parts_;
    bool isNew_ = false;
};

// All documents of the server, each in a file of its own below one folder. They are named like files: "accounts/…".
// Changes are kept or undone together.
class DocumentStore {
public:
    explicit DocumentStore(std::string folder);

    // Null when there is none of this name.
    Document* Find(const std::string& name);
    // Makes it when there is none.
    Document& Open(const std::string& name);
    void Delete(const std::string& name);
    // The names in a folder, such as all "accounts/…", in alphabetical order.
    std::vector<std::string> Names(const std::string& folder);

    bool HasChanges() const;
    // Writes what has changed; on return it is on the disk.
    void Commit();
    // Back to the last commit.
    void Revert();

private:
    std::string PathOf(const std::string& name) const;

    const std::string folder_;
    std::map<std::string, Document, std::less<>> documents_;
    std::vector<std::string> touched_;
    std::vector<std::string> deleted_;
};

}  // namespace server
