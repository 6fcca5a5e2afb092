/*
 * Keeps documents in memory between requests and writes a request's changes in one transaction.
 * Find and Open note each document in touched_, and Part marks the messages handed out for
 * writing. Commit then lets the touched documents write what differs from the stored bytes and
 * update their list entries, while Revert throws them away. Both finish in EndRequest, which drops
 * the longest unused documents, so no reference may be kept beyond it.
 */
#include "server/document.h"

#include <google/protobuf/message.h>

#include <algorithm>
#include <functional>
#include <set>
#include <stdexcept>

#include "engine/core/log.h"
#include "protocol/codec.h"
#include "server/document_list.h"
#include "server/storage/database.h"

namespace server {
namespace {

using google::protobuf::Message;

// What stays in memory between requests. Bytes are counted as stored; as messages they take some ten times as much.
constexpr std::size_t MostDocumentsKept = 512;
// 3 << 20 is 3,145,728 bytes.
constexpr std::size_t MostBytesKept = 3 << 20;

// Names may come from a request.
bool IsDocumentName(const std::string& name) {
    // "guilds/7" passes; "/guilds", "guilds/" and "a//b" don't. DocumentList::Search also counts
    // on these characters, as they all come before "~".
    const bool plain = std::all_of(name.begin(), name.end(), [](unsigned char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '-' || c == '_' ||
               c == '/';
    });
    return plain && !name.empty() && name.size() < 200 && name.front() != '/' && name.back() != '/' &&
           name.find("//") == std::string::npos;
}

}  // namespace

Message& Document::Part(const Message& type, bool mayChange) {
    const std::string& typeName = type.GetDescriptor()->full_name();
    auto found = parts_.find(typeName);
    if (found == parts_.end()) {
        // A new document must not read the database: parts of a deleted one of the same name may
        // still be stored there until Write.
        Content content{std::shared_ptr<Message>(type.New()), isNew_ ? "" : database_->ReadPart(name_, typeName)};
        const std::string problem = protocol::DecodeInto(*content.Live, content.Saved);
        // Thrown before the part is added, so a damaged message is never kept or written back.
        if (!problem.empty()) throw std::runtime_error(name_ + ": " + problem);
        found = parts_.emplace(typeName, std::move(content)).first;
    }
    // A later Read must not clear the mark that an earlier Get has set.
    found->second.MayHaveChanged |= mayChange;
    return *found->second.Live;
}

bool Document::HasChanged() const {
    return isNew_ || isDeleted_ || std::ranges::any_of(parts_, [](const auto& part) {
               return part.second.MayHaveChanged && protocol::Encode(*part.second.Live) != part.second.Saved;
           });
}

void Document::Write() {
    bool hasChanged = isNew_;
    // A new one may take the place of one that the same request has deleted.
    if (isNew_ || isDeleted_) database_->Remove(name_);
    if (isDeleted_) return DocumentList::RemoveFromAll(*database_, name_);
    if (isNew_) database_->Add(name_);
    for (auto& [type, content] : parts_) {
        // Get marks a part even if nothing was written to it, so the bytes decide. The mark is
        // taken back for the next request.
        if (!std::exchange(content.MayHaveChanged, false)) continue;
        std::string bytes = protocol::Encode(*content.Live);
        if (bytes == content.Saved) continue;
        database_->WritePart(name_, type, bytes);
        content.Saved = std::move(bytes);
        hasChanged = true;
    }
    isNew_ = false;
    // A new document gets its entries even without a part, since hasChanged starts out true for
    // it.
    if (hasChanged) DocumentList::UpdateAll(*database_, name_, *this);
}

std::size_t Document::Size() const {
    std::size_t size = 0;
    // Counts the bytes last read or written, so changes that aren't written yet don't show.
    for (const auto& [type, content] : parts_) size += content.Saved.size();
    return size;
}

DocumentStore::DocumentStore(const std::string& folder) : database_(std::make_unique<Database>(folder)) {
    FillNewLists();
}

DocumentStore::~DocumentStore() = default;

// A list that the database already knows only loses entries whose document is gone; a new one is
// filled from its whole folder. Lists must therefore exist before the store is made, or they miss
// the older documents.
void DocumentStore::FillNewLists() {
    Database::Transaction transaction(*database_);
    for (const DocumentList* list : DocumentList::All()) {
        if (!database_->AddList(list->Name())) {
            list->RemoveLost(*database_);
            continue;
        }
        for (const std::string& name : database_->Names(list->Folder())) {
            Document document(*database_, name);
            try {
                list->Update(*database_, name, document);
            } catch (const DatabaseError&) {
                // Caught first, so that trouble with the database stops the start, while a single
                // damaged document is only left out.
                throw;
            } catch (const std::runtime_error& damage) {
                engine::LogError("A document can't be listed: {}", damage.what());
            }
        }
    }
    transaction.Commit();
}

Document& DocumentStore::Touch(Document& document) {
    // With request_ at 1, a fresh document has 0 here and is noted; the second call finds 1 and
    // adds nothing. The pointers hold because a map doesn't move its elements.
    if (std::exchange(document.lastRequest_, request_) != request_) touched_.push_back(&document);
    return document;
}

Document* DocumentStore::Find(const std::string& name) {
    auto found = documents_.find(name);
    if (found == documents_.end()) {
        if (!IsDocumentName(name) || !database_->Has(name)) return nullptr;
        found = documents_.emplace(name, Document(*database_, name)).first;
    }
    // The database still has a deleted document until Commit, so its entry stays in memory to hide
    // it.
    return found->second.isDeleted_ ? nullptr : &Touch(found->second);
}

Document& DocumentStore::Open(const std::string& name) {
    if (Document* document = Find(name)) return *document;
    if (!IsDocumentName(name)) throw std::invalid_argument("No name for a document: " + name);
    // After a Delete in the same request emplace finds the old entry and changes nothing, hence
    // the resetting below. References to its old messages end here.
    Document& document = documents_.emplace(name, Document(*database_, name)).first->second;
    document.parts_.clear();
    document.isDeleted_ = false;
    document.isNew_ = true;
    return Touch(document);
}

void DocumentStore::Delete(const std::string& name) {
    if (Document* document = Find(name)) document->isDeleted_ = true;
}

std::vector<std::string> DocumentStore::Names(const std::string& folder) {
    const std::vector<std::string> stored = database_->Names(folder);
    std::set<std::string> names(stored.begin(), stored.end());
    // The database doesn't know this request's changes yet. Erasing comes after inserting, so a
    // document both new and deleted is left out.
    for (const Document* document : touched_) {
        if (document->isNew_ && FolderOf(document->name_) == folder) names.insert(document->name_);
        if (document->isDeleted_) names.erase(document->name_);
    }
    return {names.begin(), names.end()};
}

bool DocumentStore::HasChanges() const {
    // A begun transaction may hold writes that no document knows of.
    return isWriting_ || std::ranges::any_of(touched_, &Document::HasChanged);
}

void DocumentStore::BeginWriting() {
    if (!std::exchange(isWriting_, true)) database_->Sql().Run("BEGIN");
}

void DocumentStore::Commit() {
    BeginWriting();
    for (Document* document : touched_) document->Write();
    database_->Sql().Run("COMMIT");
    // Deleted documents leave memory only once the commit has succeeded. If something throws
    // earlier, touched_ is still complete for Revert.
    for (const Document* document : touched_) {
        if (document->isDeleted_) documents_.erase(std::string(document->name_));
    }
    EndRequest();
}

// What the request has used is forgotten, and so read again when somebody asks for it.
void DocumentStore::Revert() {
    database_->Sql().RollBack();
    // The name is copied because it lies in the element being erased. The pointers in touched_
    // dangle from here until EndRequest clears them.
    for (const Document* document : touched_) documents_.erase(std::string(document->name_));
    EndRequest();
}

void DocumentStore::EndRequest() {
    touched_.clear();
    ++request_;
    isWriting_ = false;
    std::vector<const Document*> kept;
    std::size_t bytes = 0;
    for (const auto& [name, document] : documents_) {
        kept.push_back(&document);
        bytes += document.Size();
    }
    if (kept.size() <= MostDocumentsKept && bytes <= MostBytesKept) return;
    // The last used come first, so the loop takes the oldest from the back. With 514 small
    // documents two are dropped.
    std::ranges::sort(kept, std::greater(), &Document::lastRequest_);
    for (; kept.size() > MostDocumentsKept || bytes > MostBytesKept; kept.pop_back()) {
        bytes -= kept.back()->Size();
        documents_.erase(std::string(kept.back()->name_));
    }
}

}  // namespace server
