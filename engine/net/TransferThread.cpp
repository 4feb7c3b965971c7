#include <curl/curl.h>

#include <condition_variable>
#include <thread>

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/net/Network.h"
#include "engine/net/Transfer.h"

namespace Engine {

namespace {

// One transfer, carried out by libcurl.
class CurlTransfer {
 public:
  explicit CurlTransfer(std::shared_ptr<WebTransfer> transfer, bool acceptsGzip = true)
      : _transfer(std::move(transfer)) {
    Set(CURLOPT_PRIVATE, this);
    Set(CURLOPT_ERRORBUFFER, _problem);
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_URL, _transfer->Url.c_str());
    Set(CURLOPT_PROTOCOLS_STR, "http,https");
    Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    // Accepts gzip, which cuts the download of a first start to a quarter. Other formats are unpacked in whole blocks,
    // so a slow connection would look stalled until a block is complete. A file that is itself compressed has to stay
    // so, though some hosts label it as encoded.
    if (acceptsGzip && !_transfer->Url.ends_with("gz")) Set(CURLOPT_ACCEPT_ENCODING, "gzip");
    Set(CURLOPT_FOLLOWLOCATION, long(_transfer->FollowsRedirections));
    Set(CURLOPT_MAXREDIRS, 32L);
    // Doesn't use a proxy for this machine, which a company's proxy can't reach. Redirections to other hosts still use
    // it, except for those that the user has excluded.
    if (IsLocalAddress(_transfer->Url)) {
      const char* excluded = getenv(getenv("no_proxy") ? "no_proxy" : "NO_PROXY");
      Set(CURLOPT_NOPROXY, ("127.0.0.0/8,localhost,::1," + std::string(excluded ? excluded : "")).c_str());
    }
    // Libcurl repeats a request only after a reused connection has failed.
    Set(CURLOPT_FRESH_CONNECT, long(_transfer->ShouldSendOnce));
    Set(CURLOPT_CONNECTTIMEOUT, long(WebRequest::ConnectSeconds));
    Set(CURLOPT_TIMEOUT, long(_transfer->TimeoutSeconds));
    Set(CURLOPT_PREREQFUNCTION, &CurlTransfer::HandleSending);
    Set(CURLOPT_PREREQDATA, this);
    // An aborted request doesn't wait for a silent name server, which would block all others.
    Set(CURLOPT_QUICK_EXIT, 1L);
    Set(CURLOPT_WRITEFUNCTION, &CurlTransfer::HandleBody);
    Set(CURLOPT_WRITEDATA, this);
    Set(CURLOPT_HEADERFUNCTION, &CurlTransfer::HandleHeader);
    Set(CURLOPT_HEADERDATA, this);
    SetMethod();
    SetHeaders();
  }
  CurlTransfer(const CurlTransfer&) = delete;
  ~CurlTransfer() {
    curl_easy_cleanup(Handle);
    curl_slist_free_all(_headers);
  }

  CURL* const Handle = curl_easy_init();
  bool IsAborted() const { return _transfer->IsAborted; }
  bool IsSentOnce() const { return _transfer->ShouldSendOnce; }
  bool CanStall() const { return _transfer->StallSeconds > 0; }
  bool IsStalled() const {
    return CanStall() && std::chrono::duration<float>(Clock::now() - _lastReceived).count() > _transfer->StallSeconds;
  }

  // Some hosts label files with an encoding that doesn't exist ("UTF-8", "aws-chunked") or that wasn't applied. Such a
  // file is requested again without decoding.
  std::unique_ptr<CurlTransfer> RetryWithoutDecoding(CURLcode code) {
    if (code != CURLE_BAD_CONTENT_ENCODING || _transfer->Method != "GET") return nullptr;
    _transfer->Downloaded = 0;
    return std::make_unique<CurlTransfer>(std::move(_transfer), false);
  }

  void End(CURLcode code) {
    curl_easy_getinfo(Handle, CURLINFO_RESPONSE_CODE, &_reply.Status);
    if (code == CURLE_OK && _reply.Status < 400) {
      FinishFile();
    } else if (code == CURLE_OK) {
      _reply.Result = WebResult::ProtocolError;
      _reply.Error = "HTTP status " + std::to_string(_reply.Status);
    } else {
      if (_reply.Result != WebResult::DataError) {
        _reply.Result = WebResult::ConnectionError;
        _reply.Error = *_problem ? _problem : curl_easy_strerror(code);
      }
      _reply.Body = {};
    }
    _file.reset();
    auto ended = std::move(_transfer->Ended);  // moved, so that its captures are destroyed after the call
    ended(std::move(_reply));
  }

 private:
  template <class T>
  void Set(CURLoption option, T value) {
    curl_easy_setopt(Handle, option, value);
  }

  void SetMethod() {
    const std::string& method = _transfer->Method;
    if (method == "HEAD") {
      Set(CURLOPT_NOBODY, 1L);
      return;
    }
    if (!_transfer->Body.empty() || method == "POST" || method == "PUT") {
      Set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(_transfer->Body.size()));
      Set(CURLOPT_POSTFIELDS, reinterpret_cast<const char*>(_transfer->Body.data()));
      if (_transfer->Body.empty()) Set(CURLOPT_POSTFIELDS, "");
      if (method == "POST") return;
    }
    if (method != "GET" || !_transfer->Body.empty()) Set(CURLOPT_CUSTOMREQUEST, method.c_str());
  }

  void SetHeaders() {
    AddHeader("Expect:");  // sends the body at once, without waiting for "100 Continue"
    if (!_transfer->Headers.contains("Content-Type")) AddHeader("Content-Type:");
    for (const auto& [name, value] : _transfer->Headers) {
      std::string line = value.empty() ? name + ";" : name + ": " + value;
      std::erase_if(line, [](char c) { return c == '\r' || c == '\n' || c == '\0'; });  // prevents header injection
      AddHeader(line.c_str());
    }
    Set(CURLOPT_HTTPHEADER, _headers);
  }
  void AddHeader(const char* line) { _headers = curl_slist_append(_headers, line); }

  static int HandleSending(void* self, char*, char*, int, int) {
    auto& transfer = *static_cast<CurlTransfer*>(self);
    ++transfer._reply.SendCount;
    // A repeated request needs a new connection: others in the pool may be dead, too.
    transfer.Set(CURLOPT_FRESH_CONNECT, 1L);
    return CURL_PREREQFUNC_OK;
  }
  static size_t HandleHeader(char* data, size_t, size_t size, void* self) {
    static_cast<CurlTransfer*>(self)->_lastReceived = Clock::now();
    HeaderMap& headers = static_cast<CurlTransfer*>(self)->_reply.Headers;
    std::string_view line(data, size);
    size_t colon = line.find(':');
    if (line.starts_with("HTTP/")) {
      headers.clear();  // those of the previous response, such as a redirection
    } else if (colon != std::string_view::npos) {
      std::string_view value = line.substr(colon + 1);
      value.remove_prefix(std::min(value.find_first_not_of(" \t"), value.size()));
      value = value.substr(0, value.find_last_not_of(" \t\r\n") + 1);
      std::string& header = headers[std::string(line.substr(0, colon))];
      header += (header.empty() ? "" : ", ") + std::string(value);
    }
    return size;
  }

  static size_t HandleBody(char* data, size_t, size_t size, void* self) {
    return static_cast<CurlTransfer*>(self)->TakeBody({data, size}) ? size : 0;
  }
  bool TakeBody(std::string_view part) {
    _lastReceived = Clock::now();
    long status = 0;
    curl_easy_getinfo(Handle, CURLINFO_RESPONSE_CODE, &status);
    const bool isInMemory = _transfer->File.empty() || status >= 400;  // an error page doesn't belong in the file
    const int64_t maxBytes = _transfer->MaxBytes ? _transfer->MaxBytes
                             : isInMemory        ? WebRequest::MaxBytesInMemory
                                                 : INT64_MAX;
    if (int64_t(part.size()) > maxBytes - _transfer->Downloaded)
      return Refuse("The response is longer than " + std::to_string(maxBytes) + " bytes.");
    _transfer->Downloaded += int64_t(part.size());
    if (isInMemory) {
      _reply.Body.insert(_reply.Body.end(), part.begin(), part.end());
      return true;
    }
    return WriteFile([&] { _file->Add(part); });
  }
  void FinishFile() {
    if (!_transfer->File.empty()) WriteFile([&] { _file->Finish(); });
  }
  template <class F>
  bool WriteFile(F write) {
    try {
      if (!_file) _file.emplace(_transfer->File);
      write();
      return true;
    } catch (const Error& error) {
      _reply.FileProblem = CodeOf(error);
      return Refuse(error.what());
    }
  }
  bool Refuse(std::string reason) {
    _reply.Result = WebResult::DataError;
    _reply.Error = std::move(reason);
    return false;
  }

  using Clock = std::chrono::steady_clock;
  std::shared_ptr<WebTransfer> _transfer;
  Clock::time_point _lastReceived = Clock::now();
  WebReply _reply;
  std::optional<FileWriter> _file;
  curl_slist* _headers = nullptr;
  char _problem[CURL_ERROR_SIZE] = "";
};

class TransferWorker {
 public:
  TransferWorker() {
    curl_global_init(CURL_GLOBAL_DEFAULT);
    _multi = curl_multi_init();
    _knownServers = curl_share_init();
    // CURLMOPT_QUICK_EXIT: needed by libcurl 8.20, unknown to older versions.
    constexpr auto quickExit = CURLMoption(21);
    curl_multi_setopt(_multi, quickExit, 1L);
    curl_share_setopt(_knownServers, CURLSHOPT_SHARE, CURL_LOCK_DATA_SSL_SESSION);
    _thread = std::thread([this] { Run(); });
  }
  ~TransferWorker() {
    DropAll();
    {
      std::lock_guard lock(_lock);
      _isEnding = true;
    }
    Wake();
    _thread.join();
    curl_multi_cleanup(_multi);
    curl_share_cleanup(_knownServers);
  }

  void Add(std::shared_ptr<WebTransfer> transfer) {
    {
      std::lock_guard lock(_lock);
      _new.push_back(std::move(transfer));
    }
    Wake();
  }
  void Wake() { curl_multi_wakeup(_multi); }
  void DropAll() {
    std::unique_lock lock(_lock);
    _isDropping = true;
    Wake();
    _dropped.wait(lock, [this] { return !_isDropping; });
  }

 private:
  void Run() {
    while (TakeNew()) {
      // Over HTTP/2, requests share a connection, but not while a payment is on its way: its connection would count as
      // reused, and libcurl might send the payment twice.
      const bool hasPayment =
          std::ranges::any_of(_running, [](const auto& running) { return running.second->IsSentOnce(); });
      curl_multi_setopt(_multi, CURLMOPT_PIPELINING, long(hasPayment ? CURLPIPE_NOTHING : CURLPIPE_MULTIPLEX));
      // Limits the idle connections that stay open for further requests: by itself, libcurl 8.23 closes none that was
      // used in the last second.
      curl_multi_setopt(_multi, CURLMOPT_MAXCONNECTS, 4 * long(_running.size()));
      int running = 0;
      curl_multi_perform(_multi, &running);
      int messagesLeft = 0;
      while (CURLMsg* message = curl_multi_info_read(_multi, &messagesLeft)) {
        if (message->msg == CURLMSG_DONE) End(message->easy_handle, message->data.result);
      }
      bool canStall =
          std::any_of(_running.begin(), _running.end(), [](const auto& running) { return running.second->CanStall(); });
      curl_multi_poll(_multi, nullptr, 0, canStall ? 100 : 60'000, nullptr);
      // Reads data that arrived while the device slept, so that the transfer doesn't count as stalled.
      curl_multi_perform(_multi, &running);
    }
  }

  bool TakeNew() {
    std::vector<std::shared_ptr<WebTransfer>> fresh;
    bool isDropping = false;
    {
      std::lock_guard lock(_lock);
      fresh.swap(_new);
      isDropping = _isDropping;
      if (_isEnding) return false;
    }
    for (auto& transfer : fresh) Start(std::make_unique<CurlTransfer>(std::move(transfer)));
    std::vector<std::pair<CURL*, CURLcode>> over;
    for (const auto& [handle, transfer] : _running) {
      if (isDropping || transfer->IsAborted()) {
        over.emplace_back(handle, CURLE_ABORTED_BY_CALLBACK);
      } else if (transfer->IsStalled()) {
        over.emplace_back(handle, CURLE_OPERATION_TIMEDOUT);
      }
    }
    for (auto [handle, code] : over) End(handle, code);
    if (isDropping) {
      std::lock_guard lock(_lock);
      _isDropping = false;
      _dropped.notify_all();
    }
    return true;
  }

  void Start(std::unique_ptr<CurlTransfer> transfer) {
    curl_easy_setopt(transfer->Handle, CURLOPT_SHARE, _knownServers);
    curl_multi_add_handle(_multi, transfer->Handle);
    _running.emplace(transfer->Handle, std::move(transfer));
  }
  void End(CURL* handle, CURLcode code) {
    auto transfer = _running.extract(handle);
    if (!transfer) return;
    curl_socket_t socket = CURL_SOCKET_BAD;  // valid if the connection stays open for further requests
    if (code == CURLE_OK) curl_easy_getinfo(handle, CURLINFO_ACTIVESOCKET, &socket);
    if (socket != CURL_SOCKET_BAD) SetPeerTimeout(socket, TransferThread::SilentSeconds);
    curl_multi_remove_handle(_multi, handle);
    if (auto again = transfer.mapped()->RetryWithoutDecoding(code)) return Start(std::move(again));
    FrameClock::Guard("A web request failed", [&] { transfer.mapped()->End(code); });
  }

  CURLM* _multi;
  CURLSH* _knownServers;  // shares TLS sessions: a known server needn't send its certificate again
  std::thread _thread;
  std::unordered_map<CURL*, std::unique_ptr<CurlTransfer>> _running;  // used by this thread only
  std::mutex _lock;
  std::condition_variable _dropped;
  std::vector<std::shared_ptr<WebTransfer>> _new;
  bool _isDropping = false, _isEnding = false;
};

std::atomic<bool> _isUsed = false;
TransferWorker& TheThread() {
  static TransferWorker thread;
  _isUsed = true;
  return thread;
}
}  // namespace

void TransferThread::Start(std::shared_ptr<WebTransfer> transfer) { TheThread().Add(std::move(transfer)); }
void TransferThread::Wake() {
  if (_isUsed) TheThread().Wake();
}
void TransferThread::DropAll() {
  if (_isUsed) TheThread().DropAll();
}

}  // namespace Engine
