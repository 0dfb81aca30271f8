/*
 * Runs HTTP requests on one worker thread and reports their results from Http::step, which is
 * hooked into the frame's input phase. An Exchange fills a Transfer and queues it; the worker
 * wraps it in a Connection, drives it through curl's multi interface, writes the result and sets
 * finished. The next step finds that flag and calls the report. The threads share only the
 * Transfer, the queue under its mutex, the ending flag and curl's wake-up; the list of running
 * exchanges has no lock and stays on the main thread.
 */
#include "engine/base/Http.h"

#include <curl/curl.h>
#include <openssl/err.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>

#include <atomic>
#include <cmath>
#include <cstdlib>
#include <mutex>
#include <thread>

#include "engine/base/Format.h"
#include "engine/object/Frame.h"

namespace {
/// What the main thread and the worker share of an exchange. The result belongs to the worker until `finished` is set.
struct Transfer {
    // These are filled in before the transfer is queued and stay unchanged afterwards, so the
    // worker reads them without a lock.
    std::string url, body;
    bool posts = false;
    size_t maximum = 0;
    std::shared_ptr<const std::string> trusted;  // PEM
    HttpResult result;
    std::atomic<float> progress = 0;
    std::atomic<bool> finished = false, dropped = false;
};
using TransferPtr = std::shared_ptr<Transfer>;

/// The worker's side of a transfer: its handle at the library.
class Connection {
public:
    explicit Connection(TransferPtr transfer) : transfer_(std::move(transfer)), handle_(curl_easy_init()) {
        // What began over https may be redirected to https only; what began over http may go to
        // either.
        bool secure = equalNoCase(transfer_->url.substr(0, 6), "https:");
        // What runs on this machine is never reached through a proxy.
        const char* direct = std::getenv("no_proxy");
        set(CURLOPT_NOPROXY, (std::string("localhost,127.0.0.1,::1,") + (direct ? direct : "")).c_str());
        set(CURLOPT_URL, transfer_->url.c_str());
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, 10L);
        set(CURLOPT_REDIR_PROTOCOLS_STR, secure ? "https" : "http,https");
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_QUICK_EXIT, 1L);  // a name server that rests holds up neither others nor the end of the program
        set(CURLOPT_ERRORBUFFER, reason_);
        set(CURLOPT_WRITEFUNCTION, &Connection::receive);
        set(CURLOPT_WRITEDATA, this);
        set(CURLOPT_SSL_CTX_FUNCTION, &Connection::addTrusted);
        set(CURLOPT_SSL_CTX_DATA, transfer_->trusted.get());
        // Curl does not copy the body but reads it from the transfer, which this object keeps
        // alive. The explicit size lets it contain zero bytes.
        if (!transfer_->posts) return;
        set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(transfer_->body.size()));
        set(CURLOPT_POSTFIELDS, transfer_->body.data());
        headers_ = curl_slist_append(nullptr, "Expect:");  // the body follows at once
        set(CURLOPT_HTTPHEADER, headers_);
    }
    // The handle holds pointers to this object and its error buffer, so it must stay at one
    // address.
    Connection(const Connection&) = delete;
    ~Connection() {
        curl_easy_cleanup(handle_);
        curl_slist_free_all(headers_);
    }

    CURL* handle() const { return handle_; }
    bool dropped() const { return transfer_->dropped; }

    /// A server may close a connection that was kept open just when it is used again. What could not even be sent goes out anew.
    bool startsAnew(CURLcode code) {
        // Starts at 1 so that a failed query means no second try. A count of 0 means an old
        // connection was used again; the repeat has to open a new one, so it does not repeat for
        // ever.
        long made = 1;
        curl_easy_getinfo(handle_, CURLINFO_NUM_CONNECTS, &made);
        if (code != CURLE_SEND_ERROR || made > 0) return false;
        set(CURLOPT_FRESH_CONNECT, 1L);
        return true;
    }

    void finish(CURLcode code) {
        HttpResult& result = transfer_->result;
        long status = 0;
        curl_easy_getinfo(handle_, CURLINFO_RESPONSE_CODE, &status);
        result.status = int(status);
        result.answered = status != 0;
        if (tooLarge_)
            result.error = "the reply is larger than " + std::to_string(transfer_->maximum) + " bytes";
        else if (code != CURLE_OK)
            result.error = *reason_ ? reason_ : curl_easy_strerror(code);
        else if (status >= 400)
            result.error = "HTTP status " + std::to_string(status);
        else
            transfer_->progress = 1;
        // Has to come last: once the main thread sees this flag, it reads the result without a
        // lock.
        transfer_->finished = true;
    }

private:
    template <class T>
    void set(CURLoption option, T value) {
        curl_easy_setopt(handle_, option, value);
    }

    static size_t receive(const char* bytes, size_t, size_t count, Connection* self) {
        Transfer& transfer = *self->transfer_;
        std::string& body = transfer.result.body;
        curl_off_t expected = 0;
        curl_easy_getinfo(self->handle_, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &expected);
        // Checks the announced length as well as the bytes so far, so a reply announced as too
        // large stops at its first piece. An unknown length arrives as -1 and counts as 0.
        self->tooLarge_ = std::max(body.size() + count, size_t(std::max<curl_off_t>(expected, 0))) > transfer.maximum;
        if (self->tooLarge_ || transfer.dropped) return CURL_WRITEFUNC_ERROR;
        if (body.empty() && expected > 0) body.reserve(expected);
        body.append(bytes, count);
        // Without a known length the share nears 1 but does not reach it: 65536 bytes received
        // count as one half.
        double total = expected > 0 ? double(expected) : body.size() + 65536.0;
        // Even a few bytes of many are to be seen.
        transfer.progress = std::max(float(body.size() / total), std::nextafter(transfer.progress.load(), 1.f));
        return count;
    }

    static CURLcode addTrusted(CURL*, SSL_CTX* context, const std::string* pem) {
        BIO* source = BIO_new_mem_buf(pem->data(), int(pem->size()));
        // Adds to what the context's store already holds. The store takes its own reference to a
        // certificate, so ours is released each time.
        while (X509* certificate = PEM_read_bio_X509(source, nullptr, nullptr, nullptr)) {
            X509_STORE_add_cert(SSL_CTX_get_cert_store(context), certificate);
            X509_free(certificate);
        }
        BIO_free(source);
        ERR_clear_error();  // the end of the text counts as one
        return CURLE_OK;
    }

    TransferPtr transfer_;
    CURL* handle_;
    curl_slist* headers_ = nullptr;
    char reason_[CURL_ERROR_SIZE] = "";
    bool tooLarge_ = false;
};

/// The one thread that talks to servers, started by the first exchange.
class Worker {
public:
    static Worker& get() {
        static Worker& worker = *new Worker;  // exchanges may be dropped while the program ends
        return worker;
    }

    void add(TransferPtr transfer) {
        std::lock_guard lock(mutex_);
        fresh_.push_back(std::move(transfer));
        wake();
    }
    void wake() { curl_multi_wakeup(multi_); }

private:
    Worker() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi_ = curl_multi_init();
        thread_ = std::thread([this] { run(); });
        std::atexit([] { get().stop(); });
    }

    void stop() {
        // The flag is set before the wake-up so that the woken loop sees it, and the thread is
        // joined before the multi handle it uses is freed.
        ending_ = true;
        wake();
        thread_.join();
        curl_multi_cleanup(std::exchange(multi_, nullptr));
    }

    void run() {
        while (!ending_) {
            begin();
            int running = 0;
            curl_multi_perform(multi_, &running);
            int left = 0;
            // Handle and code are passed on by value, because removing the handle in end makes the
            // message invalid.
            while (CURLMsg* message = curl_multi_info_read(multi_, &left))
                if (message->msg == CURLMSG_DONE) end(message->easy_handle, message->data.result);
            // Sleeps until there is traffic, a timer of curl or a wake-up. One that came before
            // this call is not lost: it makes the call return at once.
            curl_multi_poll(multi_, nullptr, 0, 60'000, nullptr);
        }
        for (auto& connection : connections_) curl_multi_remove_handle(multi_, connection->handle());
        connections_.clear();
    }

    void begin() {
        // The handle must leave the multi handle before erasing the connection cleans it up.
        std::erase_if(connections_, [this](auto& connection) {
            if (connection->dropped()) curl_multi_remove_handle(multi_, connection->handle());
            return connection->dropped();
        });
        std::lock_guard lock(mutex_);
        for (auto& transfer : fresh_) {
            connections_.push_back(std::make_unique<Connection>(std::move(transfer)));
            curl_multi_add_handle(multi_, connections_.back()->handle());
        }
        fresh_.clear();
    }

    void end(CURL* handle, CURLcode code) {
        curl_multi_remove_handle(multi_, handle);
        auto place = std::find_if(connections_.begin(), connections_.end(), [&](auto& one) { return one->handle() == handle; });
        if ((*place)->startsAnew(code)) {
            curl_multi_add_handle(multi_, handle);
            return;
        }
        (*place)->finish(code);
        connections_.erase(place);
    }

    CURLM* multi_ = nullptr;
    std::vector<std::unique_ptr<Connection>> connections_;  // the thread's own
    std::mutex mutex_;
    std::vector<TransferPtr> fresh_;
    std::atomic<bool> ending_ = false;
    std::thread thread_;
};

class Exchange;
std::vector<Exchange*>& running = *new std::vector<Exchange*>;  // as they were started; each takes itself out
std::shared_ptr<const std::string> trusted = std::make_shared<std::string>();
size_t maximumBody = 256 << 20;

/// The main thread's side.
class Exchange : public HttpExchange {
public:
    Exchange(const Text& url, std::string body, bool posts, Http::Done report, size_t largest = SIZE_MAX) : report_(std::move(report)) {
        transfer_->url = url;
        transfer_->body = std::move(body);
        transfer_->posts = posts;
        transfer_->maximum = std::min(largest, maximumBody);
        transfer_->trusted = trusted;
        running.push_back(this);
        Worker::get().add(transfer_);
    }
    ~Exchange() override { cancel(); }

    bool done() const override { return done_; }
    float progress() const override { return transfer_->progress; }
    // Until delivery the worker may still be writing the result, so callers get the empty one;
    // after a cancel it carries the error "cancelled".
    const HttpResult& result() const override { return done_ && !transfer_->dropped ? transfer_->result : nothing_; }

    void cancel() override {
        if (done_) return;
        // Leaving the list first means step cannot report this exchange, even if the worker
        // finishes it in the meantime.
        end();
        nothing_.error = "cancelled";
        transfer_->dropped = true;
        Worker::get().wake();
    }

    const TransferPtr& transfer() const { return transfer_; }
    void deliver() {
        // Marked done before the report runs, so that the report can read result(), and a cancel
        // from within it does nothing.
        end();
        std::exchange(report_, {})(transfer_->result);
    }

private:
    void end() {
        done_ = true;
        std::erase(running, this);
    }

    TransferPtr transfer_ = std::make_shared<Transfer>();
    Http::Done report_;
    HttpResult nothing_;
    bool done_ = false;
};

bool someOnTheirWay() {
    return std::any_of(running.begin(), running.end(), [](Exchange* exchange) { return !exchange->transfer()->finished; });
}

// Registers both hooks while static objects are set up; the constant's value is of no use itself.
[[maybe_unused]] const bool httpHooked = (Frame::on(Frame::Phase::input, Http::step), Frame::onWork(someOnTheirWay), true);
}  // namespace

namespace Http {
Ref<HttpExchange> get(const Text& url, Done done, size_t largest) { return make<Exchange>(url, "", false, std::move(done), largest); }
Ref<HttpExchange> post(const Text& url, std::string body, Done done) {
    return make<Exchange>(url, std::move(body), true, std::move(done));
}

// Builds a new string instead of changing the old one, which the worker may be reading for
// transfers already begun.
void trust(std::string_view pem) { trusted = std::make_shared<std::string>(*trusted + std::string(pem) + "\n"); }
void setMaximumBody(size_t bytes) { maximumBody = bytes; }

void step() {
    // Collected first, because a report may start, cancel or release exchanges and so change the
    // running list.
    std::vector<TransferPtr> arrived;
    for (Exchange* exchange : running)
        if (exchange->transfer()->finished) arrived.push_back(exchange->transfer());
    for (auto& transfer : arrived) {
        // Looked up anew each time: if A and B arrive together and A's report cancels B, B is no
        // longer listed and is skipped. The transfer is a sound key, as arrived keeps it alive and
        // its address cannot be used again.
        auto place = std::find_if(running.begin(), running.end(), [&](Exchange* one) { return one->transfer() == transfer; });
        if (place != running.end()) Ref<Exchange>(*place)->deliver();  // no report before it has ended this one
    }
}
}  // namespace Http
