#pragma once

#include <cstddef>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace google::protobuf {
class Message;
}

namespace server {

class Database;

// What belongs together: one message of each type that somebody asked for. An account is a document, and so is a guild.
// References to a document and its messages hold until the request ends.
class Document {
public:
    // The document's message of this type, empty at first. Write to it as you like; it is saved with the request.
    template <class T>
    T& Get() {
        return static_cast<T&>(Part(T::default_instance(), true));
    }
    // The same for looking only, which is cheaper: nobody has to see afterwards whether it has changed.
    template <class T>
    const T& Read() {
        return static_cast<const T&>(Part(T::default_instance(), false));
    }

private:
    friend class DocumentStore;
    struct Content {
        std::shared_ptr<google::protobuf::Message> Live;
        std::string Saved;
        bool MayHaveChanged = false;
    };

    Document(Database& database, std::string name) : database_(&database), name_(std::move(name)) {}
    google::protobuf::Message& Part(const google::protobuf::Message& type, bool mayChange);
    bool HasChanged() const;
    // Into the database, which is in a transaction.
    void Write();
    std::size_t Size() const;

    Database* database_;
    std::string name_;
    std::map<std::string, Content, std::less<>> parts_;
    bool isNew_ = false;
    bool isDeleted_ = false;
    std::uint64_t lastRequest_ = 0;  // that has used it
};

// All documents of the server, in one SQLite database. They are named like files: "accounts/…". Changes are kept or
// undone together. Those that were used last stay in memory.
class DocumentStore {
public:
    // Throws when another server uses the folder.
    explicit DocumentStore(const std::string& folder);
    ~DocumentStore();

    // Null when there is none of this name.
    Document* Find(const std::string& name);
    // Makes it when there is none.
    Document& Open(const std::string& name);
    void Delete(const std::string& name);
    // The names in a folder, such as all "accounts/…", in alphabetical order. Requests ask a DocumentList instead.
    std::vector<std::string> Names(const std::string& folder);

    bool HasChanges() const;
    // Writes what has changed; on return it is on the disk. When it throws nothing is, and Revert() has to follow.
    void Commit();
    // Back to the last commit.
    void Revert();

private:
    friend class DocumentList;
    friend class Scoreboard;

    void FillNewLists();
    // Begins the transaction of this request, unless it has begun.
    void BeginWriting();
    Document& Touch(Document& document);
    void EndRequest();

    std::unique_ptr<Database> database_;
    std::map<std::string, Document, std::less<>> documents_;
    std::vector<Document*> touched_;
    std::uint64_t request_ = 1;
    bool isWriting_ = false;
};

}  // namespace server
