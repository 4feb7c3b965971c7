#pragma once

#include <map>
#include <system_error>

#include "engine/core/Any.h"
#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "engine/core/Type.h"

namespace Engine {

// ProtocolError: status 400 and more; a time-out is a ConnectionError.
ENUM(WebResult, InProgress, Success, ConnectionError, ProtocolError, DataError);
struct Address {
  std::string Scheme, Host, Path, Query;                      // the query without its question mark
  int32_t Port = 0;                                           // 0: the scheme has no usual one
  static std::optional<Address> Parse(std::string_view url);  // absolute ones only
  std::string Text() const;
  bool operator==(const Address&) const = default;
};

struct HeaderOrder {  // letter case of names is ignored
  bool operator()(const std::string& a, const std::string& b) const;
};
using HeaderMap = std::map<std::string, std::string, HeaderOrder>;

struct WebReply {
  WebResult Result = WebResult::Success;
  int64_t Status = 200;  // 0: there was no answer
  Bytes Body;
  std::string Error;
  HeaderMap Headers;
  std::error_code FileProblem = {};  // why the body's file can't be written: a full disk, for one
  int32_t Sendings = 0;              // how often the request has gone out: see SendsOnce
  std::string Text() const { return {Body.begin(), Body.end()}; }
};

struct WebTransfer;
struct WebRequest : Object {  // main thread, but for Fetch
  static constexpr int64_t MostBytesInMemory = 64 << 20;
  static inline std::atomic<int32_t> ConnectSeconds = 10;  // as long may a server take to answer the connection
  // A plain path inside ShippedFolder is read as a file; missing: no bytes, ConnectionError.
  explicit WebRequest(std::string method = "GET", std::string url = "");
  ~WebRequest() override;  // aborts; then no report
  std::string Method, Url;
  HeaderMap Headers;
  Bytes Body;                  // sent as it is
  int32_t TimeoutSeconds = 0;  // 0: none
  // Set it to false for what carries a secret, since all headers go along to whatever host the answer names. A status
  // of 300 and more is then a Success.
  bool FollowsRedirections = true;
  float StallSeconds = 0;  // a ConnectionError when nothing has come for so long; 0: it may wait for ever
  std::string File;        // set: the body goes there (finished or not at all) instead of into the reply
  // What pays. Else the request may go out a second time by itself, where a connection that has served others closes
  // without a byte of the answer.
  bool SendsOnce = false;
  int64_t MostBytes = 0;  // a DataError when the body is longer; 0: MostBytesInMemory, and any length in a file
  Operation<WebReply> Send();
  void Abort();                                     // reports a ConnectionError; twice does no harm
  const WebReply& Reply() const { return _reply; }  // InProgress until the operation has reported
  int64_t DownloadedBytes() const;
  static Bytes Fetch(const std::string& url);  // blocks; worker threads only; Error on failure
  // test: addresses that begin with `from` go to `to`, over the real network, headless too; WebSocket as well
  static void Route(const std::string& from, const std::string& to);
  // answers in place of the network, one frame later; headless without one: ConnectionError
  static void SetServer(Callback<WebReply(const WebRequest&)> server);

 private:
  WebReply _reply;
  std::shared_ptr<WebTransfer> _transfer;
};

}  // namespace Engine
