#include "engine/net/WebRequest.h"

#include "app/samples/loopback/LoopbackServer.h"
#include "engine/core/Error.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/net/Transfer.h"
#include "tests/engine/net/EndlessServer.h"
#include "tests/engine/net/FullServer.h"
#include "tests/engine/net/NetTest.h"
#include "tests/engine/net/SilentLine.h"
#include "tests/support/TestFolder.h"

using namespace Engine;

struct WebRequestTest : NetTest {
  TestFolder Folder;
  static void Send(WebRequest& request) {
    auto operation = request.Send();
    EXPECT_EQ(request.Reply().Result, WebResult::InProgress);
    ASSERT_TRUE(Until([&] { return operation.IsDone(); }));
    EXPECT_TRUE(Until([] { return PendingWork::Count() == 0; }));  // its thread ends a little later
  }
  static std::string Page(const std::string& status, const std::string& body, const std::string& headers = "") {
    return "HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n" + headers + "\r\n" +
           body;
  }
};

TEST_F(WebRequestTest, TheSimulatedServerRespondsOneFrameLater) {
  WebRequest::SetServer([](const WebRequest& request) -> WebReply {
    EXPECT_EQ(request.Headers.at("content-type"), "x/y");
    return {.Status = request.Url == "http://x/a" ? 200 : 503, .Body = request.Body, .Headers = {{"X-Time", "5"}}};
  });
  WebRequest request("POST", "http://x/a");
  request.Headers["Content-Type"] = "x/y";
  request.Body = {'h', 'i'};
  std::string seen;
  auto operation = request.Send();
  operation.WhenDone([&](WebReply reply) { seen = reply.Text() + request.Reply().Text(); });
  EXPECT_THROW(request.Send(), InvalidOperationError);
  EXPECT_EQ(seen, "");
  Frame();
  EXPECT_EQ(seen, "hihi");
  EXPECT_EQ(request.Reply().Headers.at("x-time"), "5");
  EXPECT_EQ(request.DownloadedBytes(), 2);
  request.Url = "http://x/b";
  request.Send();
  Frame();
  EXPECT_EQ(request.Reply().Result, WebResult::ProtocolError);
}

TEST_F(WebRequestTest, AHeadlessGameHasNoNetwork) {
  WebRequest request("GET", "http://127.0.0.1/");
  request.Send();
  Frame();
  EXPECT_EQ(request.Reply().Result, WebResult::ConnectionError);
  EXPECT_EQ(request.Reply().Status, 0);
}

TEST_F(WebRequestTest, ADestroyedRequestReportsNothingAndAnAbortedOneAnError) {
  WebRequest::SetServer([](const WebRequest&) { return WebReply(); });
  int reports = 0;
  auto gone = std::make_unique<WebRequest>("GET", "http://x");
  gone->Send().WhenDone([&](WebReply) { ++reports; });
  gone.reset();
  WebRequest aborted("GET", "http://x");
  aborted.Send();
  aborted.Abort();
  aborted.Abort();
  Frame();
  Frame();
  EXPECT_EQ(reports, 0);
  EXPECT_EQ(aborted.Reply().Result, WebResult::ConnectionError);
  aborted.Abort();
}

TEST_F(WebRequestTest, RequestsAreSentOverTheNetwork) {
  LoopbackServer server([](const LoopbackServer::Request& request) {
    return Page("200 OK", request.Method + " " + request.Target + "\n" + request.Headers + request.Body,
                "X-A: 1\r\nx-a: 2\r\n");
  });
  WebRequest::Route("https://game/api", server.Address());
  struct Case {
    const char *Method, *Body;
  };
  for (auto [method, body] :
       std::vector<Case>{{"GET", ""}, {"POST", ""}, {"POST", "a=b"}, {"PUT", "x"}, {"DELETE", ""}}) {
    WebRequest request(method, "https://game/api/do?x=1");
    request.Headers = {{"X-Empty", ""}, {"X-Player", "a\r\nX-Evil: 1"}};
    request.Body.assign(body, body + strlen(body));
    Send(request);
    ASSERT_EQ(request.Reply().Result, WebResult::Success) << request.Reply().Error;
    std::string text = request.Reply().Text();
    EXPECT_TRUE(text.starts_with(std::string(method) + " /do?x=1\n")) << text;
    EXPECT_TRUE(text.ends_with(std::string("\n") + body)) << text;
    EXPECT_NE(text.find("x-player: aX-Evil: 1\n"), std::string::npos) << text;
    EXPECT_NE(text.find("x-empty: \n"), std::string::npos) << text;
    EXPECT_EQ(text.find("content-type"), std::string::npos) << text;
    EXPECT_EQ(request.Reply().Headers.at("X-a"), "1, 2");
    EXPECT_EQ(request.DownloadedBytes(), int64_t(text.size()));
  }
}

TEST_F(WebRequestTest, TheProxyIsUsedOnlyForOtherMachines) {
  LoopbackServer proxy([](const LoopbackServer::Request&) { return Page("200 OK", "proxy"); });
  LoopbackServer server([](const LoopbackServer::Request& request) {
    if (request.Target == "/moved") return Page("302 Found", "", "Location: http://example.org/\r\n");
    if (request.Target == "/near") return Page("302 Found", "", "Location: http://0.0.0.0:1/\r\n");
    return Page("200 OK", "here");
  });
  setenv("http_proxy", proxy.Address().c_str(), 1);
  setenv("no_proxy", "0.0.0.0", 1);
  WebRequest::Route("http://", "http://");
  WebRequest::Route("http://game", server.Address());
  const std::string port = server.Address().substr(server.Address().rfind(':'));
  for (const auto& [url, response] : {std::pair(std::string("http://game/"), "here"),
                                      {"http://user:secret@LocalHost" + port, "here"},
                                      {"http://[::1]:1/", ""},  // no server there
                                      {"http://game/moved", "proxy"},
                                      {"http://game/near", ""},  // excluded by the user
                                      {"http://example.org/", "proxy"},
                                      {"http://127.0.0.1.example.org/", "proxy"},
                                      {"http://localhost.example.org/", "proxy"},
                                      {"http://127.0.0.1@example.org/", "proxy"}}) {
    WebRequest request("GET", url);
    Send(request);
    EXPECT_EQ(request.Reply().Text(), response) << url;
  }
  unsetenv("http_proxy");
  unsetenv("no_proxy");
}

TEST_F(WebRequestTest, AConnectionToASilentAddressTimesOut) {
  WebRequest::ConnectSeconds = 1;
  const FullServer server;
  WebRequest::Route("http://x", server.Address());
  WebRequest request("GET", "http://x/");
  const auto start = std::chrono::steady_clock::now();
  Send(request);
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(4));
  EXPECT_EQ(request.Reply().Result, WebResult::ConnectionError);
  WebRequest::ConnectSeconds = 10;
}

TEST_F(WebRequestTest, EachKindOfFailureIsReported) {
  LoopbackServer server([](const LoopbackServer::Request& request) -> std::string {
    if (request.Target == "/missing") return Page("404 Not Found", "gone");
    if (request.Target == "/moved") return Page("302 Found", "", "Location: /missing\r\nX-First: 1\r\n");
    if (request.Target == "/file") return Page("302 Found", "", "Location: file:///etc/passwd\r\n");
    if (request.Target == "/cut") return "HTTP/1.1 200 OK\r\nContent-Length: 100\r\nConnection: close\r\n\r\nhalf";
    return "";
  });
  WebRequest::Route("http://x", server.Address());
  WebRequest::Route("http://closed", "http://127.0.0.1:1");
  struct Case {
    const char* Url;
    WebResult Wanted;
    int64_t Status;
  } cases[] = {{"http://x/missing", WebResult::ProtocolError, 404}, {"http://x/moved", WebResult::ProtocolError, 404},
               {"http://x/file", WebResult::ConnectionError, 302},  {"http://x/cut", WebResult::ConnectionError, 200},
               {"http://x/silent", WebResult::ConnectionError, 0},  {"http://closed", WebResult::ConnectionError, 0}};
  for (const Case& c : cases) {
    WebRequest request("GET", c.Url);
    request.TimeoutSeconds = 1;
    Send(request);
    EXPECT_EQ(request.Reply().Result, c.Wanted) << c.Url;
    EXPECT_EQ(request.Reply().Status, c.Status) << c.Url;
    EXPECT_EQ(request.Reply().Text(), c.Status == 404 ? "gone" : "") << c.Url;
    EXPECT_FALSE(request.Reply().Headers.contains("X-First"));
    EXPECT_NE(request.Reply().Error, "");
  }
}

TEST_F(WebRequestTest, DownloadedFilesAppearCompleteOrNotAtAll) {
  LoopbackServer server([](const LoopbackServer::Request& request) -> std::string {
    if (request.Target == "/missing") return Page("404 Not Found", "gone");
    if (request.Target == "/cut") return "HTTP/1.1 200 OK\r\nContent-Length: 100\r\nConnection: close\r\n\r\nhalf";
    return Page("200 OK", request.Target == "/empty" ? "" : std::string(300'000, 'x'));
  });
  WebRequest::Route("http://x", server.Address());
  std::string file = Folder.Path + "/sub/file";
  for (std::string url : {"http://x/missing", "http://x/cut"}) {
    WebRequest request("GET", url);
    request.File = file;
    Send(request);
    EXPECT_NE(request.Reply().Result, WebResult::Success);
    EXPECT_FALSE(Files::Exists(file));
  }
  for (size_t size : {300'000, 0}) {
    WebRequest request("GET", size ? "http://x/" : "http://x/empty");
    request.File = file;
    Send(request);
    EXPECT_EQ(request.Reply().Result, WebResult::Success) << request.Reply().Error;
    EXPECT_TRUE(request.Reply().Body.empty());
    EXPECT_EQ(Files::ReadBytes(file).size(), size);
  }
  for (const bool isOverTheNetwork : {true, false}) {
    if (!isOverTheNetwork) WebRequest::SetServer([](const WebRequest&) { return WebReply(); });
    WebRequest request("GET", isOverTheNetwork ? "http://x/" : "http://y/");
    request.File = file + "/below a file";
    Send(request);
    EXPECT_EQ(request.Reply().Result, WebResult::DataError);
    EXPECT_EQ(request.Reply().FileProblem, std::errc::not_a_directory);
  }
}

TEST_F(WebRequestTest, ResponsesAreUnpackedButPackedFilesAreNot) {
  const Bytes plain(10'000, 'x'), packed = Gzip(plain);
  LoopbackServer server([&](const LoopbackServer::Request& request) {
    const bool isPacked = request.Target == "/list.gz" || request.Headers.find("gzip") != std::string::npos;
    return isPacked ? Page("200 OK", {packed.begin(), packed.end()}, "Content-Encoding: gzip\r\n")
                    : Page("200 OK", "not requested as packed");
  });
  WebRequest::Route("http://x", server.Address());
  WebRequest response("GET", "http://x/answer"), list("GET", "http://x/list.gz"), tooLong("GET", "http://x/answer");
  tooLong.MaxBytes = int64_t(plain.size()) - 1;
  for (WebRequest* request : {&response, &list, &tooLong}) Send(*request);
  EXPECT_EQ(response.Reply().Body, plain);
  EXPECT_EQ(list.Reply().Body, packed);
  EXPECT_EQ(tooLong.Reply().Result, WebResult::DataError) << "it counts unpacked";
}

TEST_F(WebRequestTest, AFileWithAWrongEncodingHeaderIsSavedUnchanged) {
  std::atomic<int32_t> calls = 0;
  LoopbackServer server([&](const LoopbackServer::Request& request) {
    calls += request.Method == "POST";
    return Page("200 OK", "as it is", "Content-Encoding: " + request.Target.substr(1) + "\r\n");
  });
  WebRequest::Route("http://x", server.Address());
  for (const std::string url : {"http://x/aws-chunked", "http://x/gzip"}) {
    WebRequest file("GET", url), call("POST", url);
    for (WebRequest* request : {&file, &call}) Send(*request);
    EXPECT_EQ(file.Reply().Text(), "as it is") << url;
    EXPECT_EQ(call.Reply().Result, WebResult::ConnectionError) << url;
  }
  EXPECT_EQ(calls, 2) << "the server has acted already";
}

TEST_F(WebRequestTest, AnEndlessResponseIsCutOff) {
  const EndlessServer server;
  WebRequest::Route("http://x", server.Address());
  struct Case {
    std::string File;
    int64_t MaxBytes, Taken;
  } cases[] = {
      {"", 0, WebRequest::MaxBytesInMemory}, {"", 100'000, 100'000}, {Folder.Path + "/file", 100'000, 100'000}};
  for (const Case& c : cases) {
    WebRequest request("GET", "http://x/");
    request.File = c.File;
    request.MaxBytes = c.MaxBytes;
    Send(request);
    EXPECT_EQ(request.Reply().Result, WebResult::DataError) << request.Reply().Error;
    EXPECT_EQ(request.Reply().Body.capacity(), 0u);
    EXPECT_LE(request.DownloadedBytes(), c.Taken);
    EXPECT_TRUE(c.File.empty() || std::filesystem::is_empty(Folder.Path));
  }
}

TEST_F(WebRequestTest, UnfinishedRequestsCanBeStopped) {
  LoopbackServer server([](const LoopbackServer::Request&) { return ""; });
  WebRequest::Route("http://x", server.Address());
  WebRequest aborted("GET", "http://x/");
  auto operation = aborted.Send();
  auto gone = std::make_unique<WebRequest>("GET", "http://x/");
  gone->Send().WhenDone([](WebReply) { ADD_FAILURE(); });
  std::this_thread::sleep_for(std::chrono::milliseconds(20));
  aborted.Abort();
  gone.reset();
  EXPECT_TRUE(Until([&] { return operation.IsDone() && PendingWork::Count() == 0; }));
  WebRequest left("GET", "http://x/");
  left.Send();
  ApplicationPart::EndAll();
  EXPECT_EQ(PendingWork::Count(), 0);
}

TEST_F(WebRequestTest, ARequestFailsIfTheServerStallsOrDisconnects) {
  LoopbackServer server;
  server.Serve("/silent", {.Body = "half of it", .Then = LoopbackServer::Fault::Stalls, .Sent = 4});
  server.Serve("/broken", {.Body = "half of it", .Then = LoopbackServer::Fault::Closes, .Sent = 4});
  server.Serve("/whole", {.Body = "all of it"});
  WebRequest::Route("http://x", server.Address());
  for (std::string path : {"/silent", "/broken"}) {
    WebRequest request("GET", "http://x" + path);
    request.StallSeconds = 0.1f;
    request.File = Folder.Path + path;
    Send(request);
    EXPECT_EQ(request.Reply().Result, WebResult::ConnectionError) << path;
    EXPECT_FALSE(Files::Exists(request.File)) << path;
  }
  WebRequest request("GET", "http://x/whole?again");
  Send(request);
  EXPECT_EQ(request.Reply().Text(), "all of it");
  EXPECT_EQ(server.Count("/whole"), 1);
}

TEST_F(WebRequestTest, APaymentIsSentOnlyOnceEvenIfTheConnectionCloses) {
  LoopbackServer server;
  server.Serve("/pay", {.Then = LoopbackServer::Fault::HangsUp});
  WebRequest::Route("http://x", server.Address());
  for (const bool shouldSendOnce : {true, false}) {
    WebRequest before("GET", "http://x/");  // leaves a connection that can be reused
    Send(before);
    WebRequest request("POST", "http://x/pay");
    request.ShouldSendOnce = shouldSendOnce;
    const int32_t requestCount = server.Count("/pay");
    Send(request);
    EXPECT_EQ(request.Reply().Result, WebResult::ConnectionError);
    EXPECT_EQ(server.Count("/pay") - requestCount, shouldSendOnce ? 1 : 2);
    EXPECT_EQ(request.Reply().SendCount, shouldSendOnce ? 1 : 2);
  }
}

TEST_F(WebRequestTest, RequestsSoonWorkAgainAfterANetworkChange) {
  TransferThread::SilentSeconds = 1;
  LoopbackServer server(
      [](const LoopbackServer::Request& request) { return request.Target == "/pay" ? "" : Page("200 OK", "here"); });
  WebRequest::Route("http://x", server.Address());
  WebRequest first("GET", "http://x/"), second("GET", "http://x/");  // each leaves a connection
  WebRequest paying("POST", "http://x/pay"), after("GET", "http://x/");
  const auto one = first.Send(), other = second.Send();
  ASSERT_TRUE(Until([&] { return one.IsDone() && other.IsDone(); }));
  paying.ShouldSendOnce = true;
  const auto payment = paying.Send();
  std::this_thread::sleep_for(std::chrono::milliseconds(50));
  if (!SilenceCallersOf(server.Address())) GTEST_SKIP() << "Only root may silence a line here.";
  const auto response = after.Send();
  EXPECT_TRUE(Until([&] { return response.IsDone(); }));
  EXPECT_EQ(after.Reply().Text(), "here");
  EXPECT_EQ(after.Reply().SendCount, 2) << "it waits for one dead connection, not for each";
  EXPECT_FALSE(payment.IsDone()) << "the limit doesn't apply to payments";
}

TEST_F(WebRequestTest, AResponseSurvivesAShortOutage) {
  TransferThread::SilentSeconds = 1;
  LoopbackServer server([](const LoopbackServer::Request& request) {
    if (request.Target == "/slow") std::this_thread::sleep_for(std::chrono::milliseconds(2500));
    return Page("200 OK", "here");
  });
  WebRequest::Route("http://x", server.Address());
  WebRequest before("GET", "http://x/"), slow("GET", "http://x/slow");
  Send(before);
  const auto response = slow.Send();
  std::this_thread::sleep_for(std::chrono::milliseconds(200));  // the server's machine has received the request
  if (!SilenceCallersOf(server.Address())) GTEST_SKIP() << "Only root may silence a line here.";
  std::this_thread::sleep_for(std::chrono::milliseconds(2200));
  SilenceCallersOf(server.Address(), false);
  EXPECT_TRUE(Until([&] { return response.IsDone(); }));
  EXPECT_EQ(slow.Reply().Text(), "here");
  EXPECT_EQ(slow.Reply().SendCount, 1);
}

TEST_F(WebRequestTest, TheLoopbackServerRejectsRequestsThatAreTooLong) {
  LoopbackServer server;
  server.Serve("/", {.Body = "taken"});
  WebRequest::Route("http://x", server.Address());
  for (const auto& [size, status] : {std::pair(1'000'000, 200), std::pair(20'000'000, 413), std::pair(1, 200)}) {
    WebRequest request("POST", "http://x/");
    request.Body.resize(size_t(size));
    Send(request);
    EXPECT_EQ(request.Reply().Status, status) << size;
  }
}

TEST_F(WebRequestTest, AResponseThatArrivesDuringSleepIsNotLost) {
  std::atomic<bool> isAsleep = false;
  LoopbackServer server;
  server.Serve("/sleep", {.Body = "good night"});
  server.Serve("/late", [&](const auto&) {
    while (!isAsleep) usleep(1000);
    return LoopbackServer::Page{"good morning"};
  });
  WebRequest::Route("http://x", server.Address());
  WebRequest late("GET", "http://x/late");
  late.StallSeconds = 1;
  auto response = late.Send();
  ASSERT_TRUE(Until([&] { return server.Count("/late") == 1; }));
  auto sleep = std::make_shared<WebTransfer>("GET", server.Address() + "/sleep");
  // Blocks the network thread for longer than the stall limit of `late`.
  sleep->Ended = [&](const WebReply&) { isAsleep = true, usleep(1'200'000); };
  TransferThread::Start(sleep);
  ASSERT_TRUE(Until([&] { return response.IsDone(); }));
  EXPECT_EQ(late.Reply().Text(), "good morning");
}

TEST_F(WebRequestTest, ShippedFilesAreReadByTheirPath) {
  Folder.Write("Shipped/a/b", "text");
  Folder.Write("secret", "x");
  Device().ShippedFolder = Folder.Path + "/Shipped";
  WebRequest request("GET", Folder.Path + "/Shipped/a/b");
  Send(request);
  EXPECT_EQ(request.Reply().Text(), "text");
  for (std::string path : {"/Shipped/none", "/Shipped/../secret", "/secret", ""}) {
    WebRequest other("GET", Folder.Path + path);
    Send(other);
    EXPECT_EQ(other.Reply().Result, WebResult::ConnectionError) << path;
    EXPECT_TRUE(other.Reply().Body.empty());
  }
}

TEST_F(WebRequestTest, FetchWaitsForItsResponse) {
  LoopbackServer server([](const LoopbackServer::Request& request) {
    return request.Target == "/a" ? Page("200 OK", "real") : Page("500 Broken", "");
  });
  WebRequest::Route("http://x", server.Address());
  WebRequest::SetServer([](const WebRequest&) -> WebReply { return {.Body = {'f', 'a', 'k', 'e'}}; });
  std::vector<std::string> seen;
  std::atomic<bool> isDone = false;
  std::thread worker([&] {
    for (std::string url : {"http://x/a", "http://x/b", "http://y"}) {
      try {
        Bytes bytes = WebRequest::Fetch(url);
        seen.emplace_back(bytes.begin(), bytes.end());
      } catch (const Error& error) { seen.push_back("error at " + error.Subject); }
    }
    isDone = true;
  });
  EXPECT_TRUE(Until([&] { return isDone.load(); }));
  worker.join();
  EXPECT_EQ(seen, (std::vector<std::string>{"real", "error at http://x/b", "fake"}));
}

TEST(Address, AddressesAreParsed) {
  auto address = Address::Parse("HTTPS://user:secret@Example.org:8443/a b/c?x=1&y=2#part");
  ASSERT_TRUE(address);
  EXPECT_EQ(*address, (Address{"https", "Example.org", "/a%20b/c", "x=1&y=2", 8443}));
  EXPECT_EQ(address->Text(), "https://Example.org:8443/a%20b/c?x=1&y=2");
  EXPECT_EQ(Address::Parse("wss://h/p")->Port, 443);
  EXPECT_EQ(Address::Parse("http://h")->Text(), "http://h/");
  EXPECT_EQ(Address::Parse("game://open/shop?id=5")->Host, "open");
  for (const char* text : {"", "/a/b", "www.example.org", "http://", "http:/x", "http://a:99999/", "://x"}) {
    EXPECT_FALSE(Address::Parse(text)) << text;
  }
}
