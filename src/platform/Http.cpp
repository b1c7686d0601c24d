#include "Http.h"
#include "App.h"
#include "WebAddress.h"
#include <curl/curl.h>
#include <thread>

namespace ui {

struct Http::Transfer {
    HttpRequest request;
    Done done;
    HttpReply reply;
    bool isOver = false;
    std::size_t told = 0;                               // of the reply's bytes, to `progress`
    std::unique_ptr<CURL, void (*)(CURL*)> handle{curl_easy_init(), curl_easy_cleanup};
    std::unique_ptr<curl_slist, void (*)(curl_slist*)> headers{nullptr, curl_slist_free_all};

    Transfer(HttpRequest, Done);
    std::size_t Size() const;                           // as announced, 0 when it was not
    void End(CURLcode);
    static std::size_t Take(char* bytes, std::size_t, std::size_t count, void* transfer);
};

std::size_t Http::Transfer::Take(char* bytes, std::size_t, std::size_t count, void* transfer) {
    auto* own = static_cast<Transfer*>(transfer);
    if (own->reply.body.size() + count > own->request.mostBytes) return 0;      // ends the transfer
    if (own->reply.body.empty()) own->reply.body.reserve(std::min(own->Size(), own->request.mostBytes));
    own->reply.body.append(bytes, count);
    return count;
}

Http::Transfer::Transfer(HttpRequest asked, Done toCall) : request(std::move(asked)), done(std::move(toCall)) {
    constexpr long SECONDS_TO_CONNECT = 10, MOST_REDIRECTIONS = 5;
    auto set = [this](CURLoption option, auto value) { curl_easy_setopt(handle.get(), option, value); };
    set(CURLOPT_URL, request.url.c_str());
    set(CURLOPT_PROTOCOLS_STR, "http,https");
    set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    set(CURLOPT_NOSIGNAL, 1L);
    set(CURLOPT_CONNECTTIMEOUT, SECONDS_TO_CONNECT);
    set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    set(CURLOPT_LOW_SPEED_TIME, long(request.patience));
    set(CURLOPT_WRITEFUNCTION, Take);
    set(CURLOPT_WRITEDATA, this);
    set(CURLOPT_PRIVATE, this);
    std::string host = WebHost(request.url);
    if (host == "localhost" || host == "127.0.0.1") set(CURLOPT_PROXY, "");     // no proxy knows the way to this machine
    if (request.method == HttpRequest::Post) {
        for (const std::string& line : {"Content-Type: " + request.contentType, std::string("Expect:")})
            headers.reset(curl_slist_append(headers.release(), line.c_str()));
        set(CURLOPT_HTTPHEADER, headers.get());
        set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
        set(CURLOPT_POSTFIELDS, request.body.data());
        set(CURLOPT_FRESH_CONNECT, 1L);                 // on a kept line that dies without an answer, it would be sent a second time
    } else {
        set(CURLOPT_NOBODY, long(request.method == HttpRequest::Head));
        set(CURLOPT_FOLLOWLOCATION, 1L);                // what is posted goes nowhere else
        set(CURLOPT_MAXREDIRS, MOST_REDIRECTIONS);
    }
}

std::size_t Http::Transfer::Size() const {
    curl_off_t size = 0;
    curl_easy_getinfo(handle.get(), CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &size);
    return std::size_t(std::max<curl_off_t>(size, 0));
}

void Http::Transfer::End(CURLcode code) {
    long status = 0;
    curl_easy_getinfo(handle.get(), CURLINFO_RESPONSE_CODE, &status);
    reply.size = double(Size());
    reply.isSilence = code == CURLE_OPERATION_TIMEDOUT;
    if (code == CURLE_WRITE_ERROR) reply.error = "The answer is too long";
    else if (code) reply.error = curl_easy_strerror(code);
    else if (status / 100 != 2) reply.error = "The server answered " + std::to_string(status);
    isOver = true;
}

Http::Http() : mMulti(curl_multi_init()) {}

Http::~Http() {
    while (!mTransfers.empty()) Cancel(mTransfers.begin()->first);
    curl_multi_cleanup(mMulti);
}

int Http::Send(HttpRequest request, Done done) {
    auto transfer = std::make_shared<Transfer>(std::move(request), std::move(done));
    curl_multi_add_handle(mMulti, transfer->handle.get());
    mTransfers[++mLast] = std::move(transfer);
    return mLast;
}

void Http::Cancel(int request) {
    auto found = mTransfers.find(request);
    if (found == mTransfers.end()) return;
    curl_multi_remove_handle(mMulti, found->second->handle.get());
    mTransfers.erase(found);
}

bool Http::Receive() {
    int left = 0;
    bool isAnyOver = false;
    curl_multi_perform(mMulti, &left);
    while (CURLMsg* message = curl_multi_info_read(mMulti, &left)) {
        Transfer* transfer = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
        transfer->End(message->data.result);
        isAnyOver = true;
    }
    return isAnyOver;
}

void Http::Turn() {
    if (mTransfers.empty()) return;
    Receive();
    for (const auto& entry : std::map(mTransfers)) {
        const int request = entry.first;
        const std::shared_ptr<Transfer> transfer = entry.second;
        if (!mTransfers.contains(request)) continue;    // another one's callback has cancelled it
        if (transfer->isOver) {
            Cancel(request);
            App::Guarded([&] { transfer->done(std::move(transfer->reply)); });
        } else if (transfer->request.progress && transfer->told != transfer->reply.body.size()) {
            transfer->told = transfer->reply.body.size();
            App::Guarded([&] { transfer->request.progress(double(transfer->told)); });
        }
    }
}

void Http::Wait(std::chrono::steady_clock::time_point until) {
    using namespace std::chrono;
    while (!mTransfers.empty()) {
        auto left = duration_cast<milliseconds>(until - steady_clock::now()).count();
        if (left <= 0) break;
        curl_multi_poll(mMulti, nullptr, 0, int(left), nullptr);
        if (Receive()) return;
    }
    std::this_thread::sleep_until(until);
}

}
