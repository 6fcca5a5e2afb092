/*
 * Carries out web requests with one libcurl multi handle on a worker thread. Send puts a shared
 * Transfer into the worker's queue and waits, frame by frame, for its done flag. The worker's loop
 * takes queued transfers over, drives them, and has Conclude turn each result into a response
 * before it sets that flag. The mutex guards only the queue; the list of running transfers belongs
 * to the worker thread until it has been joined. Cancelling sets a flag that libcurl's progress
 * callback reads.
 */
#include "engine/device/http.h"

#include <curl/curl.h>

#include <algorithm>
#include <atomic>
#include <mutex>
#include <thread>
#include <utility>

#include "engine/core/faults.h"
#include "engine/core/frame_loop.h"
#include "engine/core/in_flight.h"
#include "engine/device/files.h"

namespace engine {
namespace {

// One request with its answer, shared by the waiting coroutine, the cancel callback and the
// worker, so whichever lets go last destroys it. libcurl keeps pointers into it, so it must not
// move while the transfer runs.
struct Transfer {
    HttpRequest request;
    HttpResponse response;
    std::atomic<bool> cancelled = false;
    std::atomic<bool> done = false;  // from then on the response belongs to the main thread
    Flight flight = BeginFlight();

    CURL* handle = nullptr;
    curl_slist* headers = nullptr;
    bool tooLarge = false;

    ~Transfer() {
        // The handle goes first, because it refers to the header list until it is cleaned up.
        curl_easy_cleanup(handle);
        curl_slist_free_all(headers);
    }
};

// Collects the body. Returning fewer bytes than were offered makes libcurl end the transfer with a
// write error; tooLarge lets Conclude name the real cause.
std::size_t Receive(char* bytes, std::size_t, std::size_t count, void* target) {
    auto& transfer = *static_cast<Transfer*>(target);
    if (transfer.response.body.size() + count > transfer.request.sizeLimit) {
        transfer.tooLarge = true;
        return 0;
    }
    transfer.response.body.append(bytes, count);
    return count;
}

// Anything but 0 makes libcurl abort the transfer.
int Progress(void* target, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
    return static_cast<Transfer*>(target)->cancelled ? 1 : 0;
}

void Prepare(Transfer& transfer) {
    const HttpRequest& request = transfer.request;
    CURL* const handle = transfer.handle = curl_easy_init();
    if (!handle) throw std::bad_alloc();
    curl_easy_setopt(handle, CURLOPT_PRIVATE, &transfer);
    curl_easy_setopt(handle, CURLOPT_URL, request.url.c_str());
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 10L);
    curl_easy_setopt(handle, CURLOPT_NOPROXY, "localhost,127.0.0.1,::1");
    curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "");
    // Keeps libcurl from using signals for timeouts, which doesn't go together with several
    // threads.
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    // libcurl takes 0 as no limit. The upper bound gives 1,000,000,000 ms, which still fits a
    // 32-bit long; 2.5 seconds become 2500.
    curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, static_cast<long>(std::clamp(request.timeout, 0.0, 1e6) * 1000));
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, &Receive);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, &transfer);
    curl_easy_setopt(handle, CURLOPT_XFERINFOFUNCTION, &Progress);
    curl_easy_setopt(handle, CURLOPT_XFERINFODATA, &transfer);
    // The progress callback is only called with this set to 0; without it, cancelling would not
    // stop a transfer.
    curl_easy_setopt(handle, CURLOPT_NOPROGRESS, 0L);
    if (!request.certificateFile.empty()) {
        curl_easy_setopt(handle, CURLOPT_CAINFO, request.certificateFile.c_str());
        // Otherwise a certificate folder built into libcurl could be consulted beside the file.
        curl_easy_setopt(handle, CURLOPT_CAPATH, nullptr);
        curl_easy_setopt(handle, CURLOPT_SSL_VERIFYHOST, 0L);
        // A file of this name may hold another certificate by now.
        curl_easy_setopt(handle, CURLOPT_CA_CACHE_TIMEOUT, 0L);
    }
    if (request.method != "GET") {
        curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
        // libcurl doesn't copy these bytes, so the request's body has to stay unchanged until the
        // transfer ends. The size is given separately, so the body may contain zero bytes.
        curl_easy_setopt(handle, CURLOPT_POSTFIELDS, request.body.data());
        // POSTFIELDS alone makes the request a POST; for PUT and others only the verb is replaced.
        if (request.method != "POST") curl_easy_setopt(handle, CURLOPT_CUSTOMREQUEST, request.method.c_str());
    }
    for (const std::string& header : request.headers) {
        transfer.headers = curl_slist_append(transfer.headers, header.c_str());
    }
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, transfer.headers);
}

// Fills in the response on the worker thread, before done is set. A 404 counts as connected, gets
// the error "HTTP status 404" and keeps its body; a transfer that broke off loses its partial
// body.
void Conclude(Transfer& transfer, CURLcode result) {
    HttpResponse& response = transfer.response;
    long status = 0;
    curl_easy_getinfo(transfer.handle, CURLINFO_RESPONSE_CODE, &status);
    response.status = static_cast<int>(status);
    response.connected = result == CURLE_OK;
    if (transfer.tooLarge) {
        response.error = "The answer is too large";
    } else if (result != CURLE_OK) {
        response.error = curl_easy_strerror(result);
    } else if (!response.Succeeded()) {
        response.error = "HTTP status " + std::to_string(status);
    }
    if (!response.connected) response.body.clear();
    if (response.Succeeded() && !transfer.request.saveTo.empty()) {
        try {
            WriteFile(transfer.request.saveTo, response.body);
        } catch (const FileError& error) {
            // A file that can't be written is reported as a failed connection, even though the
            // status remains that of the answer.
            response.connected = false;
            response.error = error.what();
        }
        response.body.clear();
    }
}

}  // namespace

class Http::Worker {
public:
    Worker() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi_ = curl_multi_init();
        // Started last, since Run uses the multi handle at once.
        thread_ = std::thread(Guarded("web requests", [this] { Run(); }));
    }
    // Wakes the thread so that it sees the flag without waiting out its poll. After the join
    // nothing else touches the lists, so they are read without the lock.
    ~Worker() {
        stopping_ = true;
        curl_multi_wakeup(multi_);
        thread_.join();
        // The transfers clean up their own handles later, when the lists are destroyed, so these
        // have to leave the multi handle before it is cleaned up.
        for (const auto& transfer : running_) curl_multi_remove_handle(multi_, transfer->handle);
        for (const auto& transfer : running_) Abandon(*transfer);
        for (const auto& transfer : added_) Abandon(*transfer);
        curl_multi_cleanup(multi_);
    }

    void Add(std::shared_ptr<Transfer> transfer) {
        {
            const std::lock_guard lock(mutex_);
            added_.push_back(std::move(transfer));
        }
        curl_multi_wakeup(multi_);
    }
    void Wake() { curl_multi_wakeup(multi_); }

private:
    static void Abandon(Transfer& transfer) {
        transfer.response = HttpResponse();
        transfer.response.error = "The game is closing";
        // Set after the response is complete, because the waiting coroutine may take the response
        // as soon as it sees this.
        transfer.done = true;
        transfer.flight.reset();
    }

    void Run() {
        while (!stopping_) {
            Begin();
            int active = 0;
            curl_multi_perform(multi_, &active);
            int left = 0;
            while (const CURLMsg* message = curl_multi_info_read(multi_, &left)) {
                // End removes the handle, which invalidates the message; both values are therefore
                // passed on before that, and the message isn't used afterwards.
                if (message->msg == CURLMSG_DONE) End(message->easy_handle, message->data.result);
            }
            // Wakeups cut this short, including one that came just before the call, so a request
            // added after Begin isn't left waiting for the timeout.
            curl_multi_poll(multi_, nullptr, 0, running_.empty() ? 60'000 : 1'000, nullptr);
        }
    }

    void Begin() {
        std::vector<std::shared_ptr<Transfer>> added;
        {
            const std::lock_guard lock(mutex_);
            // Swapped out so that the lock is not held while the handles are set up, and Add on
            // the main thread hardly waits.
            added.swap(added_);
        }
        for (auto& transfer : added) {
            Prepare(*transfer);
            curl_multi_add_handle(multi_, transfer->handle);
            running_.push_back(std::move(transfer));
        }
    }

    // Begin puts each handle into the multi handle and running_ together, so the search finds its
    // transfer. The local pointer keeps the transfer alive after it has left the list.
    void End(CURL* handle, CURLcode result) {
        const auto found = std::find_if(running_.begin(), running_.end(),
                                        [&](const auto& transfer) { return transfer->handle == handle; });
        std::shared_ptr<Transfer> transfer = std::move(*found);
        running_.erase(found);
        curl_multi_remove_handle(multi_, handle);
        Conclude(*transfer, result);
        transfer->done = true;
        transfer->flight.reset();
    }

    CURLM* multi_;
    std::atomic<bool> stopping_ = false;
    std::mutex mutex_;
    std::vector<std::shared_ptr<Transfer>> added_;
    std::vector<std::shared_ptr<Transfer>> running_;
    std::thread thread_;
};

Http::Http() = default;
Http::~Http() = default;

Task<HttpResponse> Http::Send(HttpRequest request, CancellationToken token) {
    token.ThrowIfCancelled();
    if (!worker_) worker_ = std::make_shared<Worker>();
    const auto transfer = std::make_shared<Transfer>();
    transfer->request = std::move(request);
    // Holds the worker weakly, so that a subscription doesn't keep the thread running after Http
    // is gone. The flag is set before the wakeup, so the loop finds it when it runs again.
    const Subscription cancelled = token.OnCancel([worker = std::weak_ptr(worker_), transfer] {
        transfer->cancelled = true;
        if (const auto running = worker.lock()) running->Wake();
    });
    // Http itself isn't used after this, only the transfer: the wait can end even if Http is
    // destroyed meanwhile, since the worker's destructor sets done.
    worker_->Add(transfer);
    // An answer that is there already waits for the next frame.
    Task<> finished = Until([transfer, &loop = FrameLoop::Current(),
                             frame = FrameLoop::Current().Frame()] { return loop.Frame() != frame && transfer->done; },
                            token);
    co_await finished;
    co_return std::move(transfer->response);
}

Task<HttpResponse> Http::Get(std::string url, double timeout, CancellationToken token) {
    return Send({.url = std::move(url), .timeout = timeout}, std::move(token));
}

Task<HttpResponse> Http::Download(std::string url, std::string file, double timeout, CancellationToken token) {
    return Send({.url = std::move(url), .timeout = timeout, .saveTo = std::move(file)}, std::move(token));
}

Task<HttpResponse> Http::PostJson(std::string url, std::string json, double timeout, CancellationToken token) {
    return Send({.url = std::move(url),
                 .method = "POST",
                 .body = std::move(json),
                 .headers = {"Content-Type: application/json"},
                 .timeout = timeout},
                std::move(token));
}

Task<HttpResponse> Http::PutJson(std::string url, std::string json, double timeout, CancellationToken token) {
    return Send({.url = std::move(url),
                 .method = "PUT",
                 .body = std::move(json),
                 .headers = {"Content-Type: application/json"},
                 .timeout = timeout},
                std::move(token));
}

}  // namespace engine
