#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace server {

class Database;
class Document;
class DocumentStore;

// An index over the documents of a folder, to rank or find them without reading them all. Defining one anywhere below
// handlers/ is all it takes; it is kept up to date with each commit, so a request doesn't see its own changes in it.
//
//     const DocumentList richest("richest", "accounts", [](Document& account) {
//         return DocumentList::Entry{.Score = …};
//     });
//
// A list is filled when the server first meets its name: one that is to hold something else needs a new name.
class DocumentList {
public:
    struct Entry {
        std::int64_t Score = 0;
        std::string Text = {};  // to search in, or to show without opening the document
        std::string Id = {};    // the document's name within its folder; the list fills it in
    };
    // Nothing for a document that isn't on the list.
    using Describe = std::function<std::optional<Entry>(Document&)>;

    DocumentList(std::string name, std::string folder, Describe describe);
    DocumentList(const DocumentList&) = delete;
    DocumentList& operator=(const DocumentList&) = delete;

    // The highest score first, equal ones by their ids, for as long as `visit` returns true. It must not ask lists.
    void ForEach(DocumentStore& store, const std::function<bool(const Entry&)>& visit) const;
    // In that order, from 1; 0 for those who aren't on the list.
    std::int64_t GetPosition(DocumentStore& store, const std::string& id) const;
    bool Contains(DocumentStore& store, const std::string& id) const;
    // The ids of those whose text contains `text`, the earlier in it the better; then those that begin with `idStart`,
    // unless that is empty.
    std::vector<std::string> Search(DocumentStore& store, std::string_view text, std::string_view idStart,
                                    std::size_t most) const;

private:
    friend class Document;
    friend class DocumentStore;

    static std::vector<const DocumentList*>& All();
    static void UpdateAll(Database& database, const std::string& name, Document& document);
    static void RemoveFromAll(Database& database, const std::string& name);
    void Update(Database& database, const std::string& name, Document& document) const;
    void Remove(Database& database, const std::string& name) const;
    // Documents that an earlier version of the server has deleted meanwhile, which didn't keep this list.
    void RemoveLost(Database& database) const;
    const std::string& Name() const { return name_; }
    const std::string& Folder() const { return folder_; }

    const std::string name_;
    const std::string folder_;
    const Describe describe_;
};

}  // namespace server
