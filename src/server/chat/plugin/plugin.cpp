// Runs inside the chat's broker and decides nothing: it asks the game server about every connection, subscription and
// message, so that whoever loses a room loses it at once.

#include <mosquitto.h>
#include <mosquitto_broker.h>
#include <mosquitto_plugin.h>
#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <map>
#include <string>
#include <string_view>

#include "server/bounds.h"
#include "server/chat/plugin/questions.h"

namespace {

using namespace server::broker_link;
namespace Bounds = server::Bounds;

// The broker's connections and its few own files have lower numbers.
constexpr int MostSockets = 2 * Bounds::MostConnections + 64;

bool Ask(Question question, const char* user, const char* subject, std::string_view payload = {}) {
    if (!user || !subject) return false;
    std::string packet(1, static_cast<char>(question));
    packet.append(user).append(1, '\0').append(subject).append(1, '\0').append(payload);
    if (packet.size() > LongestPacket) return false;
    char answer = 0;
    // After a question without an answer, later answers could not be told apart.
    if (send(QuestionSocket, packet.data(), packet.size(), MSG_NOSIGNAL) < 0) _exit(0);
    if (TEMP_FAILURE_RETRY(recv(QuestionSocket, &answer, 1, 0)) != 1) _exit(0);
    return answer == 1;
}

int OnConnect(int, void* data, void*) {
    const auto& event = *static_cast<mosquitto_evt_basic_auth*>(data);
    return Ask(Question::MayConnect, event.username, event.password) ? MOSQ_ERR_SUCCESS : MOSQ_ERR_AUTH;
}

int OnAccess(int, void* data, void*) {
    const auto& event = *static_cast<mosquitto_evt_acl_check*>(data);
    if (event.access == MOSQ_ACL_UNSUBSCRIBE) return MOSQ_ERR_SUCCESS;
    const char* user = mosquitto_client_username(event.client);
    const bool may = event.access == MOSQ_ACL_WRITE ? Ask(Question::MayPublish, user, event.topic,
                                                          {static_cast<const char*>(event.payload), event.payloadlen})
                                                    : Ask(Question::MayRead, user, event.topic);
    return may ? MOSQ_ERR_SUCCESS : MOSQ_ERR_ACL_DENIED;
}

// The broker knows no bound for one address, so silent connections could keep everybody else out. Whatever an address
// has beyond its share is cut off; the broker finds these gone.
void LimitAddresses() {
    std::map<std::string, std::size_t> byAddress;
    for (int number = NewsSocket + 1; number < MostSockets; ++number) {
        sockaddr_storage place{};
        socklen_t size = sizeof place;
        char address[NI_MAXHOST];
        auto* general = reinterpret_cast<sockaddr*>(&place);
        if (getpeername(number, general, &size) != 0 || place.ss_family == AF_UNIX) continue;
        if (getnameinfo(general, size, address, sizeof address, nullptr, 0, NI_NUMERICHOST) != 0) continue;
        if (++byAddress[address] > Bounds::MostConnectionsOfAddress) shutdown(number, SHUT_RDWR);
    }
}

int OnTick(int, void*, void*) {
    static std::chrono::steady_clock::time_point lastLook;
    if (const auto now = std::chrono::steady_clock::now(); now - lastLook > std::chrono::milliseconds(100)) {
        lastLook = now;
        LimitAddresses();
    }
    static char packet[LongestPacket];
    for (ssize_t size; (size = recv(NewsSocket, packet, sizeof packet, MSG_DONTWAIT)) >= 0;) {
        if (size == 0) _exit(0);
        std::string_view payload(packet, static_cast<std::size_t>(size));
        payload.remove_prefix(payload.find('\0') + 1);
        mosquitto_broker_publish_copy(nullptr, packet, static_cast<int>(payload.size()), payload.data(), 0, false,
                                      nullptr);
    }
    return MOSQ_ERR_SUCCESS;
}

}  // namespace

extern "C" {

int mosquitto_plugin_version(int, const int*) {
    return 5;
}

int mosquitto_plugin_init(mosquitto_plugin_id_t* plugin, void**, mosquitto_opt*, int) {
    int result = mosquitto_callback_register(plugin, MOSQ_EVT_BASIC_AUTH, OnConnect, nullptr, nullptr);
    if (!result) result = mosquitto_callback_register(plugin, MOSQ_EVT_ACL_CHECK, OnAccess, nullptr, nullptr);
    if (!result) result = mosquitto_callback_register(plugin, MOSQ_EVT_TICK, OnTick, nullptr, nullptr);
    return result;
}

int mosquitto_plugin_cleanup(void*, mosquitto_opt*, int) {
    return MOSQ_ERR_SUCCESS;
}
}
