#include "sdk/analytics/EventBatchRepository.h"

#include <gtest/gtest.h>

#include <future>

#include "engine/Application.h"
#include "engine/device/Device.h"
#include "sdk/core/KestrixServiceFactory.h"
#include "tests/support/TestFolder.h"

namespace Kestrix::Analytics {
namespace {

using Ids = std::vector<std::string>;

struct EventBatchRepositoryTest : testing::Test {
  TestFolder Folder;
  MountPoint Files{Folder.Path};
};

TEST_F(EventBatchRepositoryTest, ABatchIsKeptUntilItIsDeleted) {
  FileBasedEventBatchRepository inFiles(Files, 2);
  VolatileMemoryBatchRepository inMemory(2);
  for (EventBatchRepository* repository :
       {static_cast<EventBatchRepository*>(&inFiles), static_cast<EventBatchRepository*>(&inMemory)}) {
    EXPECT_EQ(repository->Persist({}, false), "");
    std::string full = repository->Persist({1}, false), partial = repository->Persist({2}, true);
    EXPECT_EQ(repository->Persist({3}, false), "");  // it is full
    EXPECT_EQ(repository->PersistedBatches(), Ids{full});
    EXPECT_EQ(repository->PersistedPartialBatches(), Ids{partial});

    EXPECT_TRUE(repository->Delete(full));
    EXPECT_FALSE(repository->Delete(full));
    EXPECT_TRUE(repository->UpdatePartialBatch(partial, {4, 5}));
    EXPECT_EQ(repository->PersistedBatches(), Ids{partial});
    EXPECT_EQ(repository->PersistedPartialBatches(), Ids{});
    EXPECT_EQ(repository->Get(partial), (Engine::Bytes{4, 5}));
    EXPECT_EQ(repository->Get(full), Engine::Bytes());
    EXPECT_NE(repository->Persist({3}, false), "");
  }
  EXPECT_EQ(Files.GetFiles().size(), 2u);
}

TEST_F(EventBatchRepositoryTest, BatchesOfAnEarlierRunAreFound) {
  Files.WriteAllBytes("a.batch", {1});
  Files.WriteAllBytes("b.batchPartial", {2});
  Files.WriteAllBytes("c.batch", {3});  // the program has ended while it was completing a partial batch
  Files.WriteAllBytes("c.batchPartial", {4});
  Files.WriteAllText("notes.txt", "");
  FileBasedEventBatchRepository repository(Files, 4);
  EXPECT_EQ(repository.PersistedBatches(), (Ids{"a", "c"}));
  EXPECT_EQ(repository.PersistedPartialBatches(), Ids{"b"});
  EXPECT_EQ(repository.Get("c"), Engine::Bytes{3});
  EXPECT_TRUE(repository.Delete("c"));
  EXPECT_EQ(Files.GetFiles(), (Ids{"a.batch", "b.batchPartial", "notes.txt"}));
}

TEST_F(EventBatchRepositoryTest, ABatchThatCannotBeWrittenIsNotListed) {
  FileBasedEventBatchRepository repository(Files, 4);
  Files.DeleteDirectory("", true);
  std::ofstream(Folder.Path) << "a file in its place";
  EXPECT_EQ(repository.Persist({1}, false), "");
  EXPECT_EQ(repository.PersistedBatches(), Ids{});
}

TEST(SlowRepositoryTest, ListingBatchesDoesNotWaitForTheFile) {
  struct Slow : VolatileMemoryBatchRepository {
    using VolatileMemoryBatchRepository::VolatileMemoryBatchRepository;
    std::future<std::vector<std::string>> Listed;
    void Write(const std::string&, bool, const Engine::Bytes&) override {
      Listed = std::async(std::launch::async, [this] { return PersistedBatches(); });
      EXPECT_EQ(Listed.wait_for(std::chrono::seconds(10)), std::future_status::ready);
    }
  } repository(1);
  const std::string id = repository.Persist({1}, false);
  EXPECT_EQ(repository.Listed.get(), Ids{});
  EXPECT_EQ(repository.PersistedBatches(), Ids{id});
}

TEST(EventBatchRepositoryFactoryTest, WithoutFilesBatchesAreKeptInMemory) {
  Engine::Application app;
  Engine::Device().Platform = Engine::Platform::Unknown;
  EXPECT_NE(EventBatchRepositoryFactory::Get(1).Persist({1}, false), "");
  EXPECT_TRUE(KestrixServiceFactory::ServiceExists<VolatileMemoryBatchRepository>());
  KestrixServiceFactory::End();
}

}  // namespace
}  // namespace Kestrix::Analytics
