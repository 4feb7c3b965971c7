#include "app/samples/loopback/LoopbackServer.h"

#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <boost/asio/steady_timer.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <cctype>
#include <condition_variable>
#include <deque>
#include <list>
#include <map>
#include <mutex>
#include <thread>

#include "app/samples/loopback/LoopbackDoor.h"

namespace asio = boost::asio;
namespace beast = boost::beast;
using asio::ip::tcp;

namespace {

struct Caller {
  using Clock = std::chrono::steady_clock;
  void SetTimeLimit(std::chrono::milliseconds time) { Due = Clock::now() + time; }
  void ClearTimeLimit() { Due = Clock::time_point::max(); }
  void HangUp() { shutdown(Socket.native_handle(), SHUT_RDWR); }  // unblocks the connection's thread

  tcp::socket Socket;
  std::atomic<Clock::time_point> Due = Clock::time_point::max();
  std::thread Thread;
};

}  // namespace

// Uses a thread per connection, since a response may take time.
struct LoopbackServer::State {
  using Serve = std::function<void(Caller&)>;

  State(const LoopbackPlace& place, Serve serve)
      : Door(OpenDoor(Context, place)), Place(place), ServeCaller(std::move(serve)) {
    Accept();
    HangUpOnLateOnes();
    if (!place.OpensLater) Open();
  }
  void Open() {
    Thread = std::thread([this] { Context.run(); });
  }
  void End() {
    if (!Thread.joinable()) return;
    Context.stop();
    Thread.join();
    std::unique_lock lock(Lock);
    for (Caller& caller : Callers) caller.HangUp();
    HasLeft.wait(lock, [this] { return Callers.empty(); });
    if (LastToLeave.joinable()) LastToLeave.join();
  }

  void Accept() {
    Door.async_accept([this](beast::error_code code, tcp::socket socket) {
      if (!code && Admit(std::move(socket))) return Accept();
      // This process has no free file or thread. New connections wait in the queue until others have ended.
      Pause.expires_after(std::chrono::milliseconds(20));
      Pause.async_wait([this](beast::error_code) { Accept(); });
    });
  }
  void HangUpOnLateOnes() {
    Round.expires_after(std::min(Place.Patience, Place.Rest) / 10);
    Round.async_wait([this](beast::error_code) {
      std::unique_lock lock(Lock);
      for (Caller& caller : Callers) {
        if (caller.Due.load() < Caller::Clock::now()) caller.HangUp();
      }
      lock.unlock();
      HangUpOnLateOnes();
    });
  }
  bool Admit(tcp::socket socket) {
    std::lock_guard lock(Lock);
    const auto caller = Callers.emplace(Callers.end(), std::move(socket));
    caller->SetTimeLimit(Place.Patience);
    try {
      caller->Thread = std::thread([this, caller] {
        try {
          ServeCaller(*caller);
        } catch (const boost::system::system_error&) {}  // the connection has ended, or doesn't speak HTTP
        Leave(caller);
      });
      return true;
    } catch (const std::system_error&) {
      Callers.erase(caller);
      return false;
    }
  }
  void Leave(std::list<Caller>::iterator caller) {  // a thread can't join itself: the next one to end does it
    std::thread before;
    {
      std::lock_guard lock(Lock);
      before = std::exchange(LastToLeave, std::move(caller->Thread));
      Callers.erase(caller);
      HasLeft.notify_all();
    }
    if (before.joinable()) before.join();
  }

  asio::io_context Context{1};
  tcp::acceptor Door;
  asio::steady_timer Pause{Context}, Round{Context};
  const LoopbackPlace Place;
  std::thread Thread;  // accepts connections
  const Serve ServeCaller;
  std::mutex Lock;
  std::condition_variable HasLeft;
  std::list<Caller> Callers;
  std::thread LastToLeave;
};

// Keeps reading after the response: if a connection is closed while the client still sends, the response is lost.
static void Refuse(tcp::socket& caller) {
  asio::write(caller,
              asio::buffer(std::string("HTTP/1.1 413 Too long\r\nContent-Length: 0\r\nConnection: close\r\n\r\n")));
  caller.shutdown(tcp::socket::shutdown_send);
  for (std::array<char, 65536> unread;;) caller.read_some(asio::buffer(unread));
}

static void ServeRequests(Caller& caller, const LoopbackPlace& place, const LoopbackServer::Reply& respond) {
  beast::flat_buffer buffer;
  while (true) {
    if (buffer.size() == 0) caller.Socket.wait(tcp::socket::wait_read);
    caller.SetTimeLimit(place.Patience);
    beast::http::request_parser<beast::http::string_body> parser;  // takes up to 1 MB
    beast::error_code code;
    beast::http::read(caller.Socket, buffer, parser, code);
    if (code == beast::http::error::body_limit) return Refuse(caller.Socket);
    if (code) return;
    const auto& read = parser.get();
    LoopbackServer::Request request{std::string(read.method_string()), std::string(read.target()), "", read.body()};
    for (const auto& field : read) {
      std::string name(field.name_string());
      for (char& c : name) c = char(std::tolower(c));
      request.Headers += name + ": " + std::string(field.value()) + "\n";
    }
    caller.ClearTimeLimit();  // no time limit while the server itself is working
    const std::optional<std::string> reply = respond(request);
    if (!reply) return;
    caller.SetTimeLimit(place.Patience);
    if (!reply->empty()) asio::write(caller.Socket, asio::buffer(*reply));
    if (reply->find("Connection: close") < reply->find("\r\n\r\n")) return;
    caller.SetTimeLimit(place.Rest);
  }
}

// ---- Pages by their paths

struct LoopbackServer::Site {
  std::mutex Lock;
  std::map<std::string, Responder> Pages;
  std::function<Page(const Request&, const Responder&)> Gate = [](const Request& request, const Responder& page) {
    return page(request);
  };
  std::deque<Request> Requests;
  bool IsForgetful = false;
  std::pair<std::string, std::function<void(int)>> Taker;

  bool HandsOver(Caller& caller) {
    std::unique_lock lock(Lock);
    const auto [firstWords, take] = Taker;
    lock.unlock();
    if (!take) return false;
    std::string received(firstWords.size(), ' ');
    const auto count = recv(caller.Socket.native_handle(), received.data(), received.size(), MSG_PEEK | MSG_WAITALL);
    if (count != ssize_t(received.size()) || received != firstWords) return false;
    caller.ClearTimeLimit();
    if (const int socket = dup(caller.Socket.native_handle()); socket >= 0) take(socket);
    return true;
  }
  static std::string PathOf(const Request& request) { return request.Target.substr(0, request.Target.find('?')); }
  Responder Find(std::string path) const {  // the page of this path, or else of the nearest folder above it
    while (true) {
      if (auto page = Pages.find(path); page != Pages.end()) return page->second;
      size_t end = path.find_last_of('/', path.size() < 2 ? 0 : path.size() - 2);
      if (path.size() < 2 || end == std::string::npos) return [](const Request&) { return Page{"", 404}; };
      path.resize(end + 1);
    }
  }
  std::optional<std::string> Reply(const Request& request) {
    std::unique_lock lock(Lock);
    if (!IsForgetful) Requests.push_back(request);
    const Responder responder = Find(PathOf(request));
    const auto gate = Gate;
    lock.unlock();
    return Text(gate(request, responder));
  }
  static std::optional<std::string> Text(const Page& page) {
    if (page.Then == Fault::HangsUp) return {};
    std::string text = "HTTP/1.1 " + std::to_string(page.Status) +
                       " Answer\r\nContent-Length: " + std::to_string(page.Body.size()) + "\r\n";
    for (const std::string& header : page.Headers) text += header + "\r\n";
    if (page.Then == Fault::Closes) text += "Connection: close\r\n";
    return text + "\r\n" + (page.Then == Fault::None ? page.Body : page.Body.substr(0, page.Sent));
  }
};

LoopbackServer::LoopbackServer(const LoopbackPlace& place) : _site(std::make_shared<Site>()) {
  _state = std::make_unique<State>(place, [site = _site, place](Caller& caller) {
    if (site->HandsOver(caller)) return;
    ServeRequests(caller, place, [site](const Request& request) { return site->Reply(request); });
  });
}
void LoopbackServer::Open() { _state->Open(); }
void LoopbackServer::Serve(const std::string& path, Page page) {
  Serve(path, [page = std::move(page)](const Request&) { return page; });
}
void LoopbackServer::Serve(const std::string& path, Responder responder) {
  std::lock_guard lock(_site->Lock);
  _site->Pages[path] = std::move(responder);
}
void LoopbackServer::Remove(const std::string& path) {
  std::lock_guard lock(_site->Lock);
  _site->Pages.erase(path);
}
void LoopbackServer::Through(std::function<Page(const Request&, const Responder&)> gate) {
  std::lock_guard lock(_site->Lock);
  _site->Gate = std::move(gate);
}
void LoopbackServer::HandOver(const std::string& firstWords, std::function<void(int)> take) {
  std::lock_guard lock(_site->Lock);
  _site->Taker = {firstWords, std::move(take)};
}
void LoopbackServer::ForgetRequests() {
  std::lock_guard lock(_site->Lock);
  _site->IsForgetful = true;
  _site->Requests.clear();
}
bool LoopbackServer::Serves(const std::string& path) const {
  std::lock_guard lock(_site->Lock);
  const auto page = _site->Pages.lower_bound(path);  // the paths below `path` are sorted right after it
  return page != _site->Pages.end() && IsBelow(page->first, path);
}
int32_t LoopbackServer::Count(const std::string& path) const {
  std::lock_guard lock(_site->Lock);
  return int32_t(std::count_if(_site->Requests.begin(), _site->Requests.end(), [&](const Request& request) {
    return path.empty() || IsBelow(Site::PathOf(request), path);
  }));
}
std::vector<LoopbackServer::Request> LoopbackServer::Requests() const {
  std::lock_guard lock(_site->Lock);
  return {_site->Requests.begin(), _site->Requests.end()};
}

// ---- The server itself

LoopbackServer::LoopbackServer(Reply respond)
    : _state(std::make_unique<State>(LoopbackPlace(),
                                     [respond](Caller& caller) { ServeRequests(caller, LoopbackPlace(), respond); })) {}

LoopbackServer::~LoopbackServer() { Stop(); }
void LoopbackServer::Stop() { _state->End(); }
std::string LoopbackServer::Address() const { return "http://" + AddressOf(_state->Door); }
