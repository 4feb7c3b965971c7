#include "engine/net/WebSocket.h"

#include "app/samples/loopback/LoopbackSocket.h"
#include "engine/net/WebRequest.h"
#include "engine/net/WebSocketConnection.h"
#include "tests/engine/net/NetTest.h"
#include "tests/engine/net/SilentLine.h"

using namespace Engine;

struct WebSocketTest : NetTest {
  WebSocketTest() { Listen(Socket); }
  void Listen(WebSocket& socket) {
    socket.Opened.Add([this] { Seen += "opened "; });
    socket.Closed.Add([this] { Seen += "closed "; });
    socket.Received.Add([this](const std::string& text) { Seen += text + " "; });
    socket.Failed.Add([this](const std::string&) { Seen += "failed "; });
  }
  bool Open(const LoopbackSocket& server) {
    WebRequest::Route("ws://push", server.Address());
    Socket.Connect("ws://push");
    return Until([this] { return Socket.IsOpen(); });
  }
  std::string Seen;
  WebSocket Socket;
};

TEST_F(WebSocketTest, TheSimulatedServerAnswersTheSocket) {
  WebSocket::SetServer([](WebSocket& socket, const std::string& text) {
    if (text == "bye") {
      socket.Close();
    } else {
      socket.Receive(text + "1");
      socket.Receive(text + "2");
    }
  });
  Socket.Connect("wss://push");
  Socket.Send("early");
  EXPECT_FALSE(Socket.IsOpen());
  Frame();
  EXPECT_TRUE(Socket.IsOpen());
  Socket.Send("a");
  EXPECT_EQ(Seen, "opened ");
  Frame();
  Socket.Send("bye");
  Socket.Send("late");
  Frame();
  EXPECT_EQ(Seen, "opened a1 a2 closed ");
  Socket.Close();
  Frame();
  EXPECT_EQ(Seen, "opened a1 a2 closed ");
}

TEST_F(WebSocketTest, ASocketWithoutAServerFailsAndCloses) {
  Socket.Connect("wss://push");
  Frame();
  EXPECT_EQ(Seen, "failed closed ");
  WebRequest::Route("ws://closed", "ws://127.0.0.1:1");
  WebRequest::Route("wss://wrong", "http://127.0.0.1:1");
  Socket.Connect("ws://closed/");
  EXPECT_TRUE(Until([this] { return Seen == "failed closed failed closed "; })) << Seen;
  EXPECT_EQ(PendingWork::Count(), 0);
  Socket.Connect("wss://wrong/");
  Frame();
  EXPECT_EQ(Seen, "failed closed failed closed failed closed ");
}

TEST_F(WebSocketTest, MessagesArriveInOrder) {
  LoopbackSocket server({.Received = [](const auto& peer, const std::string& text) {
    text == "bye" ? peer->Close() : peer->Send("<" + text + ">");
  }});
  WebRequest::Route("wss://push", server.Address());
  Socket.Connect("wss://push/app?key=1");
  ASSERT_TRUE(Until([this] { return Socket.IsOpen(); })) << Seen;
  std::string wanted = "opened ";
  for (int i = 0; i < 50; ++i) {
    Socket.Send(std::to_string(i));
    wanted += "<" + std::to_string(i) + "> ";
  }
  EXPECT_TRUE(Until([&] { return Seen == wanted; })) << Seen;
  Socket.Send("bye");
  EXPECT_TRUE(Until([&] { return Seen == wanted + "closed "; })) << Seen;
}

TEST_F(WebSocketTest, ADeadConnectionIsDetected) {
  WebSocketConnection::SilentSeconds = 1;
  LoopbackSocket server({});
  ASSERT_TRUE(Open(server));
  for (int i = 0; i < 2500; ++i) {
    Frame();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  EXPECT_EQ(Seen, "opened ") << "a server that has nothing to tell is not dead";
  if (!SilenceCallersOf(server.Address())) GTEST_SKIP() << "Only root may silence a line here.";
  EXPECT_TRUE(Until([this] { return Seen == "opened failed closed "; })) << Seen;
}

TEST_F(WebSocketTest, ADeadConnectionIsDetectedSoonerAfterSending) {
  WebSocketConnection::UnconfirmedSeconds = 1;
  LoopbackSocket server({});
  ASSERT_TRUE(Open(server));
  if (!SilenceCallersOf(server.Address())) GTEST_SKIP() << "Only root may silence a line here.";
  Socket.Send("hello");
  EXPECT_TRUE(Until([this] { return Seen == "opened failed closed "; })) << Seen;
}

TEST_F(WebSocketTest, AClosedSocketReportsItAndADestroyedOneDoesNot) {
  LoopbackSocket server({.Received = [](const auto& peer, const std::string& text) { peer->Send(text); }});
  ASSERT_TRUE(Open(server));
  Socket.Close();
  EXPECT_FALSE(Socket.IsOpen());
  EXPECT_TRUE(Until([this] { return Seen == "opened closed "; })) << Seen;
  Socket.Connect("ws://push");
  Socket.Connect("ws://push");
  ASSERT_TRUE(Until([this] { return Socket.IsOpen(); }));
  {
    WebSocket other;
    Listen(other);
    other.Connect("ws://push");
    ASSERT_TRUE(Until([&] { return other.IsOpen(); }));
    other.Send("x");
  }
  for (int i = 0; i < 20; ++i) {
    Frame();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  EXPECT_EQ(Seen, "opened closed opened opened ");
}
