#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/samples/loopback/LoopbackPlace.h"

// A web server on this machine, with threads of its own, for as long as it lives. Requests of the game reach it by
// Engine::WebRequest::Route("https://host", server.Address()).
class LoopbackServer {
 public:
  struct Request {
    std::string Method, Target, Headers, Body;  // header names in small letters; Target with its query
  };
  enum class Mishap { None, Closes, Stalls, HangsUp };  // HangsUp: sends nothing at all, not even headers
  struct Page {
    std::string Body;
    int32_t Status = 200;
    std::vector<std::string> Headers;  // "X-Version: 3"
    Mishap Then = Mishap::None;        // what comes after the first `Sent` bytes of the body
    size_t Sent = 0;
  };
  using Answer = std::function<Page(const Request&)>;  // called by a thread of the server

  explicit LoopbackServer(const LoopbackPlace& place = {});  // 404 for every path without a page
  void Open();                                               // once, for a place that `OpensLater`
  // At any time; a new page replaces the old one. The path is without query. One that ends with "/" answers for all
  // paths below that have no page of their own.
  void Serve(const std::string& path, Page page);
  void Serve(const std::string& path, Answer answer);
  void Remove(const std::string& path);
  // From now on every request goes to `gate` first, which may ask for the page and return it, or return another one.
  void Through(std::function<Page(const Request& request, const Answer& page)> gate);
  // A caller whose first words are these wants no web page. `take` gets the socket, still unread, and closes it.
  void HandOver(const std::string& firstWords, std::function<void(int socket)> take);
  void ForgetRequests();  // from now on none is kept: a server that runs for days would fill the memory
  // Whether `path` is meant by `whole`: the same one, or any below one that ends with "/".
  static bool IsBelow(const std::string& path, const std::string& whole) {
    return whole.ends_with('/') ? path.starts_with(whole) : path == whole;
  }
  bool Serves(const std::string& path) const;         // a page lies there, or below a path that ends with "/"
  int32_t Count(const std::string& path = "") const;  // requests that have come for it, for all below it, or for all
  std::vector<Request> Requests() const;              // all that have come, in order

  // For a server whose function writes the whole answer, status line and headers included; "" never answers, no value
  // hangs up.
  using Reply = std::function<std::optional<std::string>(const Request&)>;
  explicit LoopbackServer(Reply answer);
  ~LoopbackServer();
  std::string Address() const;  // "http://127.0.0.1:40123"

  // Lives while an answer is kept from the game on purpose, so that nobody waits for it.
  struct Withheld {
    Withheld() { ++Count; }
    ~Withheld() { --Count; }
    Withheld(const Withheld&) = delete;
    Withheld& operator=(const Withheld&) = delete;
    static inline std::atomic<int32_t> Count = 0;
  };

 protected:
  void Stop();  // for the destructor of a class whose members the threads of the server use

 private:
  struct State;
  struct Site;
  std::shared_ptr<Site> _site;
  std::unique_ptr<State> _state;
};
