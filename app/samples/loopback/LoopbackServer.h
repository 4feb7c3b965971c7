#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/samples/loopback/LoopbackPlace.h"

// A local web server with its own threads, which runs for as long as the object lives. To send the game's requests to
// it: Engine::WebRequest::Route("https://host", server.Address()).
class LoopbackServer {
 public:
  struct Request {
    std::string Method, Target, Headers, Body;  // header names in lower case; Target includes the query
  };
  enum class Fault { None, Closes, Stalls, HangsUp };  // HangsUp: sends nothing at all, not even headers
  struct Page {
    std::string Body;
    int32_t Status = 200;
    std::vector<std::string> Headers;  // "X-Version: 3"
    Fault Then = Fault::None;          // what comes after the first `Sent` bytes of the body
    size_t Sent = 0;
  };
  using Responder = std::function<Page(const Request&)>;  // called by a thread of the server

  explicit LoopbackServer(const LoopbackPlace& place = {});  // every path without a page returns 404
  void Open();                                               // once, if the place has `OpensLater`
  // May be called at any time; a new page replaces the old one. The path has no query. A path that ends with "/" also
  // answers for all paths below it that have no page.
  void Serve(const std::string& path, Page page);
  void Serve(const std::string& path, Responder responder);
  void Remove(const std::string& path);
  // From now on `gate` handles every request. It may call `page` and return the result, or return a different page.
  void Through(std::function<Page(const Request& request, const Responder& page)> gate);
  // Passes on connections that begin with these words, because they don't want a web page. `take` gets the socket, with
  // nothing read from it, and closes it.
  void HandOver(const std::string& firstWords, std::function<void(int socket)> take);
  void ForgetRequests();  // stops keeping requests: a server that runs for days would fill the memory
  // True if `path` equals `whole`, or lies below it and `whole` ends with "/".
  static bool IsBelow(const std::string& path, const std::string& whole) {
    return whole.ends_with('/') ? path.starts_with(whole) : path == whole;
  }
  bool Serves(const std::string& path) const;         // has a page for it, or below it if it ends with "/"
  int32_t Count(const std::string& path = "") const;  // requests for this path or below it; "": all
  std::vector<Request> Requests() const;              // in the order of their arrival

  // For a server whose function writes the whole response, with status line and headers. "" never answers; no value
  // closes the connection.
  using Reply = std::function<std::optional<std::string>(const Request&)>;
  explicit LoopbackServer(Reply respond);
  ~LoopbackServer();
  std::string Address() const;  // "http://127.0.0.1:40123"

  // Exists while a test withholds a response from the game on purpose, so that Hands::Wait doesn't wait for it.
  struct Withheld {
    Withheld() { ++Count; }
    ~Withheld() { --Count; }
    Withheld(const Withheld&) = delete;
    Withheld& operator=(const Withheld&) = delete;
    static inline std::atomic<int32_t> Count = 0;
  };

 protected:
  void Stop();  // for destructors of classes whose members are used by the server's threads

 private:
  struct State;
  struct Site;
  std::shared_ptr<Site> _site;
  std::unique_ptr<State> _state;
};
