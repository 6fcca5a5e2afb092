/*
 * Plays the part of a helpdesk on the local disk. Initialise picks the folder and loads the last
 * author, the setters collect form, tags and fields, and Submit writes them with the player's
 * message and copies of the attachments. Windows exist here only as two flags, whose changes are
 * announced by events. Initialise has to come before Submit or ResetAnonymousIdentity, since both
 * build their paths from the folder it sets.
 */
#include "services/support/local_helpdesk.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <functional>
#include <nlohmann/json.hpp>
#include <set>
#include <utility>

#include "engine/device/device.h"
#include "engine/device/files.h"

namespace services {
namespace {

namespace fs = std::filesystem;
using TicketJson = nlohmann::ordered_json;

constexpr std::size_t OfferedPictures = 5;
// 20 << 20 is 20 * 1,048,576 = 20,971,520 bytes, or 20 MiB.
constexpr std::uintmax_t LargestAttachment = 20 << 20;

void WritePrivately(const std::string& file, const TicketJson& json) {
    // The replace handler turns invalid UTF-8 in the player's text into replacement characters.
    // The default handler would throw a JSON exception, which Submit doesn't catch.
    engine::WriteFile(file, json.dump(2, ' ', false, TicketJson::error_handler_t::replace),
                      engine::FileAccess::OwnerOnly);
}

std::vector<std::string> NewestPictures(const fs::path& home) {
    static const std::set<fs::path> kinds = {".png", ".jpg", ".jpeg", ".pdf"};
    std::vector<std::pair<fs::file_time_type, std::string>> found;
    // The iterator doesn't descend into subfolders, so Screenshots is listed beside its parent.
    for (const char* folder : {"Pictures", "Pictures/Screenshots", "Downloads"}) {
        std::error_code error, ignored;
        // A folder that is missing or can't be read sets the error and ends its own loop only; the
        // next folder starts with a fresh one.
        for (fs::directory_iterator file(home / folder, error), end; !error && file != end; file.increment(error)) {
            // When the size can't be read, file_size returns the largest uintmax_t, so the file
            // fails the limit and is left out.
            if (kinds.contains(file->path().extension()) && file->file_size(ignored) <= LargestAttachment)
                found.emplace_back(file->last_write_time(ignored), file->path());
        }
    }
    // Pairs compare by time first, so greater puts the newest in front; equal times fall back to
    // the path.
    std::ranges::sort(found, std::greater());
    std::vector<std::string> files;
    for (std::size_t i = 0; i < std::min(found.size(), OfferedPictures); ++i) files.push_back(found[i].second);
    return files;
}

}  // namespace

void LocalHelpdesk::Initialise(const Settings& settings) {
    url_ = settings.Url;
    // IdentityFile() is built from this folder, so it must be set before the read below.
    folder_ = engine::Device::Current().Folders().persistent + "/support";
    try {
        engine::ReadFileInto(IdentityFile(), [this](const std::string& text) {
            const TicketJson json = TicketJson::parse(text);
            name_ = json.at("name");
            email_ = json.at("email");
        });
    } catch (const engine::FileError& error) {
        return OnInitialiseFailed.Raise(error.what());
    }
    OnInitialiseSuccess.Raise();
}

void LocalHelpdesk::Destroy() {
    CloseSupportUI();
    OnDestroyed.Raise();
}

void LocalHelpdesk::SetInvisibleCustomFields(const TicketFields& fields) {
    for (const auto& [id, value] : fields) fields_[id] = value;
}

void LocalHelpdesk::RemoveInvisibleCustomFields(const std::vector<std::int64_t>& ids) {
    for (const std::int64_t id : ids) fields_.Erase(id);
}

void LocalHelpdesk::OpenCreateRequest(const std::string& tags) {
    tags_ = tags;
    // The exchange yields the former state, so the event is raised only when the window was
    // closed. The tags are replaced even if it was open.
    if (!std::exchange(isSupportOpen_, true)) OnSupportWindowStateChanged.Raise(true);
}

void LocalHelpdesk::CloseSupportUI() {
    // The help center closes first, so its event precedes that of the support window. A second
    // call finds both flags false and raises nothing.
    SetHelpCenterOpen(false);
    if (std::exchange(isSupportOpen_, false)) OnSupportWindowStateChanged.Raise(false);
}

void LocalHelpdesk::SetHelpCenterOpen(bool isOpen) {
    if (std::exchange(isHelpCenterOpen_, isOpen) != isOpen) OnHelpCenterWindowStateChanged.Raise(isOpen);
}

std::vector<std::string> LocalHelpdesk::AttachableFiles() const {
    const char* const home = std::getenv("HOME");
    // Without HOME there are no pictures to offer, but the log may still be.
    std::vector<std::string> files = home ? NewestPictures(home) : std::vector<std::string>();
    const std::string log = engine::Device::Current().Folders().persistent + "/game.log";
    if (engine::FileExists(log)) files.insert(files.begin(), log);
    return files;
}

std::optional<std::string> LocalHelpdesk::Submit(const Request& request) {
    OnTicketSubmissionRequest.Raise();
    std::string file;
    try {
        file = WriteTicket(request);
    } catch (const engine::FileError& error) {
        OnTicketSubmissionFailed.Raise(error.what());
        return {};
    }
    // The author is remembered only after the ticket is written; a failed one returns above with
    // the former name and email in place.
    name_ = request.Name;
    email_ = request.Email;
    OnTicketSubmissionSuccess.Raise();
    return file;
}

std::string LocalHelpdesk::WriteTicket(const Request& request) const {
    engine::MakeFolder(folder_);
    int number = 1;
    // Captures number by reference, so each call follows the count: with tickets 1 and 2 on disk
    // the loop stops at "ticket-3", and the attachments and the ticket then share that name.
    const auto name = [&] { return "ticket-" + std::to_string(number); };
    while (engine::FileExists(folder_ + "/" + name() + ".json")) ++number;

    const TicketJson requester{{"name", request.Name}, {"email", request.Email}};
    TicketJson ticket{
        {"helpdesk", url_}, {"form", formId_}, {"tags", tags_}, {"requester", requester}, {"message", request.Message}};
    for (const auto& [id, value] : fields_) ticket["fields"][std::to_string(id)] = value;
    // Counts from 1 across the attachments: for ticket 3, game.log becomes "ticket-3-1-game.log".
    // The count keeps two files of the same name from different folders apart.
    for (int i = 0; const std::string& attachment : request.Attachments) {
        const auto content = engine::ReadFile(attachment);
        // Submit catches this like any other file error and raises the failure event with this
        // text.
        if (!content) throw engine::FileError("An attachment is gone");
        const std::string copy = name() + "-" + std::to_string(++i) + "-" + fs::path(attachment).filename().string();
        engine::WriteFile(folder_ + "/" + copy, *content, engine::FileAccess::OwnerOnly);
        // The first push turns the absent entry into an array, so a ticket without attachments has
        // no such key.
        ticket["attachments"].push_back(copy);
    }
    WritePrivately(IdentityFile(), requester);
    const std::string file = folder_ + "/" + name() + ".json";
    // Written last, so a failure in the steps above leaves no ticket that names missing copies,
    // and the number stays free.
    WritePrivately(file, ticket);
    return file;
}

void LocalHelpdesk::ResetAnonymousIdentity() {
    engine::DeleteFile(IdentityFile());
    // With the email empty, IsUserAuthenticatedBefore returns false again.
    name_.clear();
    email_.clear();
}

}  // namespace services
