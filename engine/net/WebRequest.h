#pragma once

#include <map>
#include <system_error>

#include "engine/core/Any.h"
#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "engine/core/Type.h"

namespace Engine {

// ProtocolError: status 400 or higher. A timeout is a ConnectionError.
ENUM(WebResult, InProgress, Success, ConnectionError, ProtocolError, DataError);
struct Address {
  std::string Scheme, Host, Path, Query;                      // the query without its question mark
  int32_t Port = 0;                                           // 0 if none is given and the scheme has no default
  static std::optional<Address> Parse(std::string_view url);  // absolute addresses only
  std::string Text() const;
  bool operator==(const Address&) const = default;
};

struct HeaderOrder {  // compares header names regardless of letter case
  bool operator()(const std::string& a, const std::string& b) const;
};
using HeaderMap = std::map<std::string, std::string, HeaderOrder>;

struct WebReply {
  WebResult Result = WebResult::Success;
  int64_t Status = 200;  // 0: no response
  Bytes Body;
  std::string Error;
  HeaderMap Headers;
  std::error_code FileProblem = {};  // why the body's file can't be written: a full disk, for one
  int32_t SendCount = 0;             // how often the request was sent: see ShouldSendOnce
  std::string Text() const { return {Body.begin(), Body.end()}; }
};

struct WebTransfer;
struct WebRequest : Object {  // main thread only, except Fetch
  static constexpr int64_t MaxBytesInMemory = 64 << 20;
  static inline std::atomic<int32_t> ConnectSeconds = 10;  // timeout for connecting to a server
  // A plain path inside ShippedFolder is read as a file; if it is missing, the result is a ConnectionError.
  explicit WebRequest(std::string method = "GET", std::string url = "");
  ~WebRequest() override;  // aborts the request without a report
  std::string Method, Url;
  HeaderMap Headers;
  Bytes Body;                  // sent unchanged
  int32_t TimeoutSeconds = 0;  // 0 for no limit
  // Set it to false for a request that contains a secret: after a redirection, the request's headers may be sent to
  // another host. The response with the redirection, a status from 300 to 399, is then a Success.
  bool FollowsRedirections = true;
  float StallSeconds = 0;  // ConnectionError if no data arrives for this time; 0: no limit
  std::string File;        // if set, a complete body is stored there instead of in the reply
  // Set it to true for payments. Otherwise a request may be sent a second time automatically if a reused connection
  // closes before any part of the response has arrived.
  bool ShouldSendOnce = false;
  int64_t MaxBytes = 0;  // DataError if the body is longer; 0: MaxBytesInMemory, for a file no limit
  Operation<WebReply> Send();
  void Abort();                                     // reports a ConnectionError; may be called twice
  const WebReply& Reply() const { return _reply; }  // InProgress until the operation has reported
  int64_t DownloadedBytes() const;
  static Bytes Fetch(const std::string& url);  // blocks; worker threads only; Error on failure
  // Requests whose address begins with `from` are sent to `to` over the real network, even if headless; applies to
  // WebSocket, too.
  static void Route(const std::string& from, const std::string& to);
  // `server` answers instead of the network, one frame later, except where a Route applies. Without it, a headless
  // program gets a ConnectionError.
  static void SetServer(Callback<WebReply(const WebRequest&)> server);

 private:
  WebReply _reply;
  std::shared_ptr<WebTransfer> _transfer;
};

}  // namespace Engine
