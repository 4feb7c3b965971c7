#include "engine/net/WebRequest.h"

#include <curl/curl.h>

#include <filesystem>
#include <future>

#include "engine/core/Error.h"
#include "engine/core/Frame.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/net/Network.h"
#include "engine/net/Transfer.h"

namespace Engine {

// ---- Addresses

std::optional<Address> Address::Parse(std::string_view url) {
  std::unique_ptr<CURLU, decltype(&curl_url_cleanup)> parsed(curl_url(), &curl_url_cleanup);
  constexpr unsigned flags = CURLU_NON_SUPPORT_SCHEME | CURLU_NO_AUTHORITY | CURLU_URLENCODE | CURLU_ALLOW_SPACE;
  if (url.find("://") == std::string_view::npos ||
      curl_url_set(parsed.get(), CURLUPART_URL, std::string(url).c_str(), flags) != CURLUE_OK) {
    return std::nullopt;
  }
  auto part = [&](CURLUPart kind, unsigned wanted = 0) {
    char* text = nullptr;
    std::string result = curl_url_get(parsed.get(), kind, &text, wanted) == CURLUE_OK ? text : "";
    curl_free(text);
    return result;
  };
  Address address{part(CURLUPART_SCHEME), part(CURLUPART_HOST), part(CURLUPART_PATH), part(CURLUPART_QUERY)};
  std::string port = part(CURLUPART_PORT, CURLU_DEFAULT_PORT);
  address.Port = !port.empty()             ? std::atoi(port.c_str())
                 : address.Scheme == "ws"  ? 80
                 : address.Scheme == "wss" ? 443
                                           : 0;
  bool needsHost = address.Scheme.starts_with("http") || address.Scheme.starts_with("ws");
  if (address.Host.empty() && needsHost) return std::nullopt;
  return address;
}

std::string Address::Text() const {
  bool isUsual = Port == 0 || (Port == 80 && (Scheme == "http" || Scheme == "ws")) ||
                 (Port == 443 && (Scheme == "https" || Scheme == "wss"));
  return Scheme + "://" + Host + (isUsual ? "" : ":" + std::to_string(Port)) + Path +
         (Query.empty() ? "" : "?" + Query);
}

bool HeaderOrder::operator()(const std::string& a, const std::string& b) const { return CompareText(a, b, true) < 0; }

// ---- Replacements for the network

namespace {
struct Settings {
  std::mutex Lock;
  bool IsHeadless = true;
  std::vector<std::pair<std::string, std::string>> Routes;
  Callback<WebReply(const WebRequest&)> Server;
};
Settings& TheSettings() {
  static Settings settings;
  return settings;
}
}  // namespace

static const ApplicationPart _part(
    ApplicationPart::Phase::Network,
    [](const ApplicationSettings& settings) { TheSettings().IsHeadless = settings.IsHeadless; },
    [] {
      {
        std::lock_guard lock(TheSettings().Lock);
        TheSettings().Routes.clear();
        TheSettings().Server = nullptr;
        TheSettings().IsHeadless = true;
      }
      TransferThread::DropAll();  // only now: with IsHeadless set, workers start no new transfers
    });

void WebRequest::Route(const std::string& from, const std::string& to) {
  std::lock_guard lock(TheSettings().Lock);
  TheSettings().Routes.insert(TheSettings().Routes.begin(), {from, to});  // the newest route takes precedence
}
void WebRequest::SetServer(Callback<WebReply(const WebRequest&)> server) {
  std::lock_guard lock(TheSettings().Lock);
  TheSettings().Server = std::move(server);
}

static Callback<WebReply(const WebRequest&)> Server() {
  std::lock_guard lock(TheSettings().Lock);
  return TheSettings().Server.IsDead() ? nullptr : TheSettings().Server;
}

std::optional<std::string> RealAddress(const std::string& url, bool hasServer) {
  std::lock_guard lock(TheSettings().Lock);
  for (const auto& [from, to] : TheSettings().Routes) {
    if (url.starts_with(from)) return to + url.substr(from.size());
  }
  return hasServer || TheSettings().IsHeadless ? std::nullopt : std::optional(url);
}

bool IsLocalAddress(const std::string& url) {
  const auto address = Address::Parse(url);
  if (!address) return false;
  const std::string& host = address->Host;
  const bool isNumber = host.find_first_not_of("0123456789.") == std::string::npos;  // 127.example.org is another host
  return (isNumber && host.starts_with("127.")) || CompareText(host, "localhost", true) == 0 || host == "[::1]";
}

bool HasLocalRoute() {
  std::lock_guard lock(TheSettings().Lock);
  return std::ranges::any_of(TheSettings().Routes, [](const auto& route) { return IsLocalAddress(route.second); });
}

// ---- Responses without a network

static WebReply Failure(WebResult result, std::string text) { return {result, 0, {}, std::move(text), {}}; }

static bool IsPath(const std::string& url) { return url.find("://") == std::string::npos; }

static WebReply ReadShipped(const std::string& path) {
  const std::string& folder = Device().ShippedFolder;
  try {
    std::string name = std::filesystem::path(path).lexically_relative(folder).string();
    return {WebResult::Success, 200, Files::ReadBytes(Files::Inside(folder, name)), "", {}};
  } catch (const Error& error) { return Failure(WebResult::ConnectionError, error.what()); }
}

static WebReply CallTestServer(const WebRequest& request) {
  auto server = Server();
  if (!server) return Failure(WebResult::ConnectionError, "There is no network connection.");
  try {
    WebReply reply = server(request);
    if (reply.Result == WebResult::Success && reply.Status >= 400) {
      reply.Result = WebResult::ProtocolError;
      reply.Error = "HTTP status " + std::to_string(reply.Status);
    }
    return reply;
  } catch (const std::exception& error) { return Failure(WebResult::ConnectionError, error.what()); }
}

static WebReply Stored(WebReply reply, const std::string& file) {
  if (file.empty() || reply.Result != WebResult::Success) return reply;
  try {
    Files::Write(file, reply.Body);
    reply.Body.clear();
    return reply;
  } catch (const Error& error) {
    reply = Failure(WebResult::DataError, error.what());
    reply.FileProblem = CodeOf(error);
    return reply;
  }
}

// ---- Requests

WebRequest::WebRequest(std::string method, std::string url)
    : Method(std::move(method)), Url(std::move(url)), _reply(Failure(WebResult::InProgress, "")) {}
WebRequest::~WebRequest() { Abort(); }

Operation<WebReply> WebRequest::Send() {
  if (_transfer && _reply.Result == WebResult::InProgress)
    throw InvalidOperationError("The request is already being sent.");
  _reply = Failure(WebResult::InProgress, "");
  auto transfer = _transfer = std::make_shared<WebTransfer>(Method, Url, File, Headers, Body, TimeoutSeconds);
  transfer->StallSeconds = StallSeconds;
  transfer->MaxBytes = MaxBytes;
  transfer->FollowsRedirections = FollowsRedirections;
  transfer->ShouldSendOnce = ShouldSendOnce;

  Operation<WebReply> operation;
  operation.WhenDone(Bind(this, [this](WebReply reply) { _reply = std::move(reply); }));
  Callback<void(WebReply)> report = Bind(this, [this, operation](WebReply reply) mutable {
    if (_transfer->IsAborted) reply = Failure(WebResult::ConnectionError, "The request was aborted.");
    operation.Finish(std::move(reply));
  });
  auto respondNextFrame = [&](WebReply reply) {
    transfer->Downloaded = int64_t(reply.Body.size());
    RunOnMainThread([report, reply = Stored(std::move(reply), File)] { report(reply); }, true);
  };

  if (IsPath(Url)) {
    respondNextFrame(ReadShipped(Url));
  } else if (auto address = RealAddress(Url, bool(Server()))) {
    transfer->Url = *address;
    transfer->Ended = [report, open = PendingWork()](WebReply reply) {
      FrameClock::PostReport([report, open, reply = std::move(reply)]() mutable { report(std::move(reply)); });
    };
    TransferThread::Start(transfer);
  } else {
    respondNextFrame(CallTestServer(*this));
  }
  return operation;
}

void WebRequest::Abort() {
  if (!_transfer || _reply.Result != WebResult::InProgress || _transfer->IsAborted.exchange(true)) return;
  TransferThread::Wake();
}

int64_t WebRequest::DownloadedBytes() const { return _transfer ? _transfer->Downloaded.load() : 0; }

Bytes WebRequest::Fetch(const std::string& url) {
  auto promise = std::make_shared<std::promise<WebReply>>();
  auto response = promise->get_future();
  if (IsPath(url)) {
    promise->set_value(ReadShipped(url));
  } else if (auto address = RealAddress(url, bool(Server()))) {
    auto transfer = std::make_shared<WebTransfer>("GET", *address);
    transfer->Ended = [promise](WebReply reply) { promise->set_value(std::move(reply)); };
    TransferThread::Start(transfer);
  } else {
    RunOnMainThread([promise, url] { promise->set_value(CallTestServer(WebRequest("GET", url))); });
  }
  promise.reset();  // otherwise `get` would wait forever if the application ends first
  try {
    WebReply reply = response.get();
    if (reply.Result == WebResult::Success) return std::move(reply.Body);
    throw Error(url + ": " + reply.Error, url);
  } catch (const std::future_error&) { throw CancelledError(url + ": the application has ended.", url); }
}

}  // namespace Engine
