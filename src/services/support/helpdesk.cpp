/*
 * Keeps the ticket in the making, its form and field values, and writes it as a numbered JSON
 * file. The last author is read from an identity file at construction, replaced after a successful
 * submission and forgotten on reset. A submission reports its course through events: first the
 * request, then success or failure.
 */
#include "services/support/helpdesk.h"

#include <nlohmann/json.hpp>
#include <utility>

#include "engine/device/files.h"

namespace services {
namespace {

using TicketJson = nlohmann::ordered_json;

void WritePrivately(const std::string& file, const TicketJson& json) {
    engine::WriteFile(file, json.dump(2, ' ', false, TicketJson::error_handler_t::replace),
                      engine::FileAccess::OwnerOnly);
}

}  // namespace

Helpdesk::Helpdesk(std::string folder) : folder_(std::move(folder)) {
    engine::ReadFileInto(IdentityFile(), [this](const std::string& text) {
        const TicketJson json = TicketJson::parse(text);
        // Both values are read before identity_ is touched, so a missing key throws and leaves it
        // as it was.
        std::string name = json.at("name"), email = json.at("email");
        identity_ = {std::move(name), std::move(email)};
    });
}

void Helpdesk::SelectForm(const SupportForm& form) {
    // The old form's fields must go first: erasing after the new defaults are in would also remove
    // a field that both forms share. Selecting the same form again puts its defaults back.
    for (const SupportField* field : form_->Fields) fields_.Erase(field->Id);
    form_ = &form;
    for (const SupportField* field : form.Fields) fields_[field->Id] = field->DefaultValue();
}

void Helpdesk::ResetAnonymousIdentity() {
    engine::DeleteFile(IdentityFile());
    identity_.reset();
}

std::optional<std::string> Helpdesk::Submit(Identity author, const std::string& message) {
    OnTicketSubmissionRequest.Raise();
    const TicketJson requester{{"name", author.Name}, {"email", author.Email}};
    TicketJson ticket{{"form", form_->Id}, {"requester", requester}, {"message", message}};
    for (const auto& [id, value] : fields_) ticket["fields"][std::to_string(id)] = value;
    std::string file;
    try {
        engine::MakeFolder(folder_);
        WritePrivately(IdentityFile(), requester);
        file = FreeTicketFile();
        WritePrivately(file, ticket);
    } catch (const engine::FileError& error) {
        OnTicketSubmissionFailed.Raise(error.what());
        return {};
    }
    // Set only once both files are written, so a failed submission leaves the author in memory
    // unchanged.
    identity_ = std::move(author);
    OnTicketSubmissionSuccess.Raise();
    return file;
}

std::string Helpdesk::FreeTicketFile() const {
    // Takes the lowest free number: with tickets 1 and 3 on disk it returns ticket-2.json.
    for (int number = 1;; ++number) {
        const std::string file = folder_ + "/ticket-" + std::to_string(number) + ".json";
        if (!engine::FileExists(file)) return file;
    }
}

}  // namespace services
