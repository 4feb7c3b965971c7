#include "app/start/Program.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/file.h>

#include <thread>

#include "app/start/OwnFolder.h"
#include "engine/core/Error.h"
#include "engine/files/Files.h"
#include "tests/support/TestFolder.h"

namespace Quib {
namespace {

// Runs a program with these arguments. Returns its exit status and output.
std::string Start(std::vector<std::string> words) {
  const Program program{.Help = "greet NAME",
                        .Run =
                            [](const Arguments& arguments) {
                              if (arguments.Words.empty()) throw Engine::ArgumentError("Whom?");
                              if (arguments.Words[0] == "nobody") throw Engine::MissingError("Nobody is there.");
                              std::cout << arguments.Options.at("--word") << " " << arguments.Words[0];
                              return 5;
                            },
                        .MaxWords = 1,
                        .Options = {{"--word", "Hello"}}};
  words.insert(words.begin(), "greet");
  std::vector<char*> arguments;
  for (std::string& word : words) arguments.push_back(word.data());
  testing::internal::CaptureStdout();
  testing::internal::CaptureStderr();
  const int status = RunProgram(program, int(arguments.size()), arguments.data());
  std::string said = testing::internal::GetCapturedStdout();
  if (status == 0 || status == 5) said = "said: " + said;
  return std::to_string(status) + " " + said + testing::internal::GetCapturedStderr();
}

TEST(ProgramTest, ArgumentsAreReadOrRejectedWithAMessage) {
  EXPECT_EQ(Start({"Ann"}), "5 said: Hello Ann");
  EXPECT_EQ(Start({"--word", "Bye", "Ann"}), "5 said: Bye Ann");
  EXPECT_EQ(Start({"Ann", "--help"}), "0 said: greet NAME\n");
  EXPECT_EQ(Start({}), "2 Whom?\n");
  EXPECT_EQ(Start({"nobody"}), "1 Nobody is there.\n");
  EXPECT_EQ(Start({"Ann", "--word"}), "2 --word needs a value.\n");
  EXPECT_EQ(Start({"Ann", "--word", ""}), "2 --word needs a value.\n");
  for (const std::string unknown : {"Ben", "--loud", "-v"}) {
    EXPECT_EQ(Start({"Ann", unknown}), "2 Unknown argument: " + unknown + ". See --help.\n");
  }
}

TEST(ProgramTest, AnInvalidPictureFolderIsReportedAtTheStart) {
  const TestFolder folder;
  setenv("PICTURES", folder.Write("file", "").c_str(), 1);
  EXPECT_EQ(Start({"Ann"}), "2 Can't write pictures to " + folder.Path + "/file: Not a directory\n");
  setenv("PICTURES", (folder.Path + "/new").c_str(), 1);
  EXPECT_EQ(Start({"Ann"}), "5 said: Hello Ann");
  unsetenv("PICTURES");
}

TEST(OwnFolderTest, EachProgramTakesItsOwnFolder) {
  const TestFolder folder;
  const std::string path = folder.Path + "/player";
  EXPECT_EQ(LockFreeFolder(path), path);
  EXPECT_FALSE(LockFolder(path));
  EXPECT_EQ(LockFreeFolder(path), path + "_2");
  Engine::Files::Write(path + "/device/id", "x");
  EmptyFolder(path);
  EXPECT_FALSE(Engine::Files::Exists(path + "/device"));
  EXPECT_FALSE(LockFolder(path));
}

TEST(OwnFolderTest, AProgramWaitsForAFolderThatIsStillInUse) {
  const TestFolder folder;
  const int other = open(folder.Path.c_str(), O_RDONLY | O_CLOEXEC);
  ASSERT_EQ(flock(other, LOCK_EX), 0);
  std::jthread ending([other] {
    std::this_thread::sleep_for(std::chrono::milliseconds(200));
    close(other);
  });
  EXPECT_TRUE(LockFolder(folder.Path, 60));
}

}  // namespace
}  // namespace Quib
