// Checks that files and threads are released after any number of connections.
#include <netinet/in.h>
#include <poll.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <unistd.h>

#include "app/samples/loopback/LoopbackServer.h"
#include "app/samples/loopback/LoopbackSocket.h"
#include "engine/net/WebRequest.h"
#include "engine/net/WebSocket.h"
#include "tests/engine/net/NetTest.h"
#include "tests/support/Handles.h"

using namespace Engine;

struct OpenLinesTest : NetTest {
  static constexpr const char* _upgrade =
      "GET / HTTP/1.1\r\nHost: x\r\nUpgrade: websocket\r\nConnection: Upgrade\r\n"
      "Sec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\nSec-WebSocket-Version: 13\r\n\r\n";
  static void Request(const std::string& url) {
    WebRequest request("POST", url);
    request.ShouldSendOnce = true;  // uses a separate connection for each request
    auto response = request.Send();
    if (url.ends_with("silent")) request.Abort();
    ASSERT_TRUE(Until([&] { return response.IsDone(); }));
  }
  static void Talk(const std::string& url, bool waitsForTheEnd) {
    WebSocket socket;
    socket.Connect(url);
    ASSERT_TRUE(Until([&] { return socket.IsOpen(); }));
    bool hasClosed = false;
    socket.Closed.Add([&] { hasClosed = true; });
    socket.Send("bye");
    if (waitsForTheEnd) ASSERT_TRUE(Until([&] { return hasClosed; }));
  }
  // A client that can send any bytes.
  struct Caller {
    explicit Caller(const std::string& address, const std::string& words = "") {
      sockaddr_in place{.sin_family = AF_INET, .sin_port = htons(uint16_t(Port(address)))};
      place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
      EXPECT_EQ(connect(Socket, reinterpret_cast<sockaddr*>(&place), sizeof place), 0);
      Say(words);
    }
    ~Caller() { close(Socket); }
    Caller(const Caller&) = delete;
    Caller& operator=(const Caller&) = delete;
    void Say(const std::string& words) const { send(Socket, words.data(), words.size(), MSG_NOSIGNAL); }
    bool Hears(const std::string& words) {
      return Until([&] {
        char received[4096];
        const ssize_t count = recv(Socket, received, sizeof received, MSG_DONTWAIT);
        if (count > 0) Received.append(received, size_t(count));
        return Received.ends_with(words);
      });
    }
    bool IsHungUpOn() const {
      pollfd state{Socket, POLLRDHUP, 0};
      return poll(&state, 1, 0) == 1;
    }
    int Socket = socket(AF_INET, SOCK_STREAM, 0);
    std::string Received;
  };
  static int Port(const std::string& address) { return std::stoi(address.substr(address.rfind(':') + 1)); }
};

TEST_F(OpenLinesTest, ClosedConnectionsKeepNoFilesAndNoThreads) {
  LoopbackServer server([](const LoopbackServer::Request& request) -> std::optional<std::string> {
    if (request.Target == "/silent") return "";
    if (request.Target == "/hangsup") return {};
    return "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n";
  });
  LoopbackSocket channel({.Received = [](const auto& peer, const std::string&) { peer->Cut(); }});
  WebRequest::Route("http://x", server.Address());
  WebRequest::Route("ws://x", channel.Address());
  const auto play = [] {
    for (int i = 0; i < 30; ++i) {
      for (const char* page : {"/", "/silent", "/hangsup"}) Request(std::string("http://x") + page);
      Talk("ws://x", i % 2 == 0);
    }
  };
  play();
  const size_t files = Handles::Files(), threads = Handles::Threads();
  for (int hour = 0; hour < 3; ++hour) play();
  EXPECT_TRUE(Until([&] { return Handles::Files() <= files && Handles::Threads() <= threads; }))
      << Handles::Files() << " files after " << files << ", " << Handles::Threads() << " threads after " << threads;
  EXPECT_LT(files, 60u);
  EXPECT_LT(threads, 30u);
}

TEST_F(OpenLinesTest, ACallerWhoNeverFinishesIsDisconnected) {
  using namespace std::chrono_literals;
  LoopbackServer server({.Patience = 200ms, .Rest = 1h});
  server.Serve("/", LoopbackServer::Page{"hi"});
  server.Serve("/long", LoopbackServer::Page{std::string(50'000'000, 'x')});
  server.HandOver("GET /app/", [](int caller) { close(caller); });
  Caller idle(server.Address(), "GET / HTTP/1.1\r\n\r\n");
  ASSERT_TRUE(idle.Hears("hi"));
  const size_t threads = Handles::Threads();

  const Caller deaf(server.Address(), "GET /long HTTP/1.1\r\n\r\n");
  const Caller silent(server.Address()), stuck(server.Address(), "GET /a");
  const Caller slow(server.Address(), "POST / HTTP/1.1\r\nContent-Length: 900000\r\n\r\n");
  EXPECT_TRUE(Until([&] {
    slow.Say("x");
    return silent.IsHungUpOn() && stuck.IsHungUpOn() && slow.IsHungUpOn();
  }));
  EXPECT_TRUE(Until([&] { return Handles::Threads() <= threads; }))
      << "one still waits for the client that doesn't read";
  idle.Received.clear();
  idle.Say("GET / HTTP/1.1\r\n\r\n");
  EXPECT_TRUE(idle.Hears("hi")) << "an idle connection may be used again";

  LoopbackServer restless({.Rest = 50ms});
  const Caller forgotten(restless.Address(), "GET / HTTP/1.1\r\n\r\n");
  EXPECT_TRUE(Until([&] { return forgotten.IsHungUpOn(); }));
}

TEST_F(OpenLinesTest, ASilentListenerStaysConnectedWhileItsMachineResponds) {
  using namespace std::chrono_literals;
  LoopbackSocket channel({}, {.Patience = 200ms, .Rest = 1s});
  WebRequest::Route("ws://x", channel.Address());
  WebSocket listener;
  listener.Connect("ws://x");
  ASSERT_TRUE(Until([&] { return listener.IsOpen(); }));
  const Caller silent(channel.Address());
  const Caller dead(channel.Address(), _upgrade);
  EXPECT_TRUE(Until([&] { return silent.IsHungUpOn(); }));
  EXPECT_FALSE(dead.IsHungUpOn());
  EXPECT_TRUE(Until([&] { return dead.IsHungUpOn(); }));
  EXPECT_TRUE(listener.IsOpen());
}

// A client that doesn't read its messages is disconnected; otherwise they would fill the memory. Other clients aren't
// affected.
TEST_F(OpenLinesTest, AListenerThatReadsNothingIsDisconnected) {
  const std::string news(LoopbackSocket::MaxUnsent / 4, 'x');
  std::vector<LoopbackSocket::Peer> listeners;
  std::atomic<size_t> count = 0;  // the server's thread fills the list
  LoopbackSocket channel({.Opened = [&](const auto& peer) {
    listeners.push_back(peer);
    ++count;
  }});
  WebRequest::Route("ws://x", channel.Address());
  WebSocket keen;
  size_t received = 0;
  keen.Received.Add([&](const std::string&) { ++received; });
  keen.Connect("ws://x");
  ASSERT_TRUE(Until([&] { return keen.IsOpen(); }));
  const Caller deaf(channel.Address(), _upgrade);
  ASSERT_TRUE(Until([&] { return count == 2; }));
  constexpr size_t messages = 40;  // more than the system buffers for the client that doesn't read
  for (size_t sent = 1; sent <= messages; ++sent) {
    for (const auto& listener : listeners) listener->Send(news);
    ASSERT_TRUE(Until([&] { return received == sent; }));
  }
  EXPECT_TRUE(Until([&] { return deaf.IsHungUpOn(); }));
  EXPECT_TRUE(keen.IsOpen());
}

// If the process has no free file descriptors, new connections wait until others are closed.
TEST_F(OpenLinesTest, AServerContinuesAfterRunningOutOfFiles) {
#if __has_feature(address_sanitizer)
  GTEST_SKIP() << "The checks of types open files themselves.";
#endif
  LoopbackServer server([](const auto&) { return "HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\nhi"; });
  LoopbackSocket channel({.Received = [](const auto& peer, const std::string& text) { peer->Send(text); }});
  WebRequest::Route("http://x", server.Address());
  WebRequest::Route("ws://x", channel.Address());
  Request("http://x");  // opens everything that is opened only once
  Talk("ws://x", false);

  int callers[40];
  for (int& caller : callers) caller = socket(AF_INET, SOCK_STREAM, 0);
  rlimit before{};
  getrlimit(RLIMIT_NOFILE, &before);
  const rlimit noMore{rlim_t(callers[39] + 1), before.rlim_max};
  setrlimit(RLIMIT_NOFILE, &noMore);
  for (int i = 0; i < 40; ++i) {
    sockaddr_in place{.sin_family = AF_INET,
                      .sin_port = htons(uint16_t(Port(i % 2 ? server.Address() : channel.Address())))};
    place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    EXPECT_EQ(connect(callers[i], reinterpret_cast<sockaddr*>(&place), sizeof place), 0);
  }
  std::this_thread::sleep_for(std::chrono::milliseconds(50));  // both servers try to accept without success
  for (int caller : callers) close(caller);
  setrlimit(RLIMIT_NOFILE, &before);
  WebRequest request("GET", "http://x");
  auto response = request.Send();
  ASSERT_TRUE(Until([&] { return response.IsDone(); }));
  EXPECT_EQ(request.Reply().Text(), "hi");
  Talk("ws://x", false);
}

TEST_F(OpenLinesTest, EarlyCallersWaitUntilTheServerIsSetUp) {
  LoopbackServer server({.OpensLater = true});
  Caller early(server.Address(), "GET /late HTTP/1.1\r\nHost: x\r\n\r\n");
  std::this_thread::sleep_for(std::chrono::milliseconds(50));
  server.Serve("/late", {"here"});
  server.Open();
  EXPECT_TRUE(early.Hears("here")) << early.Received;
}

TEST_F(OpenLinesTest, AServerOpensAtItsAddressOrSaysWhyNot) {
  const LoopbackServer first;
  const LoopbackPlace taken{.Port = uint16_t(Port(first.Address()))};
  const auto problem = [](const auto& open) -> std::string {
    try {
      return open(), "";
    } catch (const std::runtime_error& error) { return error.what(); }
  };
  const std::string isTaken = "Port " + std::to_string(taken.Port) + " of 127.0.0.1 is already in use.";
  EXPECT_EQ(problem([&] { LoopbackServer second(taken); }), isTaken);
  EXPECT_EQ(problem([&] { LoopbackSocket second({}, taken); }), isTaken);
  EXPECT_NE(problem([] { LoopbackServer nowhere({.Host = "192.0.2.1"}); }).find("192.0.2.1"), std::string::npos);

  const LoopbackServer open({.Host = "0.0.0.0"});
  EXPECT_EQ(open.Address().find("0.0.0.0"), std::string::npos) << "nobody can open that";
  WebRequest::Route("http://x", open.Address());
  WebRequest request("GET", "http://x");
  auto response = request.Send();
  ASSERT_TRUE(Until([&] { return response.IsDone(); }));
  EXPECT_EQ(request.Reply().Status, 404);

  auto gone = std::make_unique<LoopbackServer>();
  const LoopbackPlace place{.Host = "localhost", .Port = uint16_t(Port(gone->Address()))};
  WebRequest::Route("http://x", gone->Address());
  Request("http://x");
  gone.reset();
  const LoopbackServer again(place);  // immediately, while the system still remembers the old connection
  EXPECT_EQ(Port(again.Address()), place.Port);
}
