#include "app/samples/loopback/LoopbackServer.h"

#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/beast/core.hpp>
#include <boost/beast/http.hpp>
#include <cctype>
#include <list>
#include <map>
#include <mutex>
#include <thread>

namespace asio = boost::asio;
namespace beast = boost::beast;
using asio::ip::tcp;

struct LoopbackServer::State {
  asio::io_context Context;
  tcp::acceptor Door{Context, {asio::ip::address_v4::loopback(), 0}};
  std::list<tcp::socket> Callers;
  std::vector<int> Handles;        // of the same sockets, to end them from another thread
  std::list<std::thread> Threads;  // the first accepts, one more for each caller
  std::atomic<bool> IsEnding = false;

  void Start(std::function<void(tcp::socket&)> serve) {
    Threads.emplace_back([this, serve] {
      while (true) {
        tcp::socket& caller = Callers.emplace_back(Context);
        beast::error_code code;
        Door.accept(caller, code);
        if (code || IsEnding) return;
        Handles.push_back(dup(caller.native_handle()));
        Threads.emplace_back([&caller, serve] {
          beast::error_code ignored;
          try {
            serve(caller);
          } catch (const boost::system::system_error&) {}  // the caller has left, or doesn't speak HTTP
          caller.shutdown(tcp::socket::shutdown_both, ignored);
        });
      }
    });
  }
};

// Reads on after the answer: if a connection is closed while the caller still sends, the answer is lost.
static void Refuse(tcp::socket& caller) {
  asio::write(caller,
              asio::buffer(std::string("HTTP/1.1 413 Too long\r\nContent-Length: 0\r\nConnection: close\r\n\r\n")));
  caller.shutdown(tcp::socket::shutdown_send);
  for (std::array<char, 65536> unread;;) caller.read_some(asio::buffer(unread));
}

static void ServeRequests(tcp::socket& caller, const LoopbackServer::Reply& answer) {
  beast::flat_buffer buffer;
  while (true) {
    beast::http::request_parser<beast::http::string_body> parser;  // takes up to 1 MB
    beast::error_code code;
    beast::http::read(caller, buffer, parser, code);
    if (code == beast::http::error::body_limit) return Refuse(caller);
    if (code) return;
    const auto& read = parser.get();
    LoopbackServer::Request request{std::string(read.method_string()), std::string(read.target()), "", read.body()};
    for (const auto& field : read) {
      std::string name(field.name_string());
      for (char& c : name) c = char(std::tolower(c));
      request.Headers += name + ": " + std::string(field.value()) + "\n";
    }
    const std::optional<std::string> reply = answer(request);
    if (!reply) return;
    if (!reply->empty()) asio::write(caller, asio::buffer(*reply));
    if (reply->find("Connection: close") < reply->find("\r\n\r\n")) return;
  }
}

// ---- Pages by their paths

struct LoopbackServer::Site {
  std::mutex Lock;
  std::map<std::string, Answer> Pages;
  std::function<Page(const Request&, const Answer&)> Gate = [](const Request& request, const Answer& page) {
    return page(request);
  };
  std::vector<Request> Requests;

  static std::string PathOf(const Request& request) { return request.Target.substr(0, request.Target.find('?')); }
  Answer Find(std::string path) const {  // its own, else that of the nearest folder
    while (true) {
      if (auto page = Pages.find(path); page != Pages.end()) return page->second;
      size_t end = path.find_last_of('/', path.size() < 2 ? 0 : path.size() - 2);
      if (path.size() < 2 || end == std::string::npos) return [](const Request&) { return Page{"", 404}; };
      path.resize(end + 1);
    }
  }
  std::optional<std::string> Reply(const Request& request) {
    std::unique_lock lock(Lock);
    Requests.push_back(request);
    const Answer answer = Find(PathOf(request));
    const auto gate = Gate;
    lock.unlock();
    return Text(gate(request, answer));
  }
  static std::optional<std::string> Text(const Page& page) {
    if (page.Then == Mishap::HangsUp) return {};
    std::string text = "HTTP/1.1 " + std::to_string(page.Status) +
                       " Answer\r\nContent-Length: " + std::to_string(page.Body.size()) + "\r\n";
    for (const std::string& header : page.Headers) text += header + "\r\n";
    if (page.Then == Mishap::Closes) text += "Connection: close\r\n";
    return text + "\r\n" + (page.Then == Mishap::None ? page.Body : page.Body.substr(0, page.Sent));
  }
};

LoopbackServer::LoopbackServer() : _site(std::make_shared<Site>()), _state(std::make_unique<State>()) {
  _state->Start([site = _site](tcp::socket& caller) {
    ServeRequests(caller, [site](const Request& request) { return site->Reply(request); });
  });
}
void LoopbackServer::Serve(const std::string& path, Page page) {
  Serve(path, [page = std::move(page)](const Request&) { return page; });
}
void LoopbackServer::Serve(const std::string& path, Answer answer) {
  std::lock_guard lock(_site->Lock);
  _site->Pages[path] = std::move(answer);
}
void LoopbackServer::Remove(const std::string& path) {
  std::lock_guard lock(_site->Lock);
  _site->Pages.erase(path);
}
void LoopbackServer::Through(std::function<Page(const Request&, const Answer&)> gate) {
  std::lock_guard lock(_site->Lock);
  _site->Gate = std::move(gate);
}
int32_t LoopbackServer::Count(const std::string& path) const {
  std::lock_guard lock(_site->Lock);
  return int32_t(std::count_if(_site->Requests.begin(), _site->Requests.end(),
                               [&](const Request& request) { return path.empty() || Site::PathOf(request) == path; }));
}
std::vector<LoopbackServer::Request> LoopbackServer::Requests() const {
  std::lock_guard lock(_site->Lock);
  return _site->Requests;
}

// ---- The server itself

LoopbackServer::LoopbackServer(Reply answer) : _state(std::make_unique<State>()) {
  _state->Start([answer](tcp::socket& caller) { ServeRequests(caller, answer); });
}

LoopbackServer::~LoopbackServer() { Stop(); }

void LoopbackServer::Stop() {
  if (_state->IsEnding.exchange(true)) return;
  beast::error_code ignored;
  tcp::socket last(_state->Context);
  last.connect(_state->Door.local_endpoint(), ignored);  // wakes the thread that accepts callers, so that it ends
  _state->Threads.front().join();
  _state->Threads.pop_front();
  for (int handle : _state->Handles) shutdown(handle, SHUT_RDWR), close(handle);
  for (std::thread& thread : _state->Threads) thread.join();
}

std::string LoopbackServer::Address() const {
  return "http://127.0.0.1:" + std::to_string(_state->Door.local_endpoint().port());
}
