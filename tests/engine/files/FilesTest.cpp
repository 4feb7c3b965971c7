#include "engine/files/Files.h"

#include <archive.h>
#include <archive_entry.h>
#include <gtest/gtest.h>
#include <sys/resource.h>

#include <csignal>
#include <filesystem>
#include <thread>

#include "tests/support/TestFolder.h"

using namespace Engine;

struct FilesTest : testing::Test {
  TestFolder Folder;
  std::string Path(const std::string& name) const { return Folder.Path + "/" + name; }
  std::vector<std::string> Names(const std::string& folder = ".") const {
    std::vector<std::string> names;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Path(folder))) {
      names.push_back(entry.path().lexically_relative(Path(folder)).string());
    }
    std::ranges::sort(names);
    return names;
  }
};

TEST_F(FilesTest, WritingAFileCreatesFoldersAndReplacesTheWholeFile) {
  Files::Write(Path("a/b/text"),
               "\xEF\xBB\xBF"
               "one\r\ntwo\rthree\n\nfive\n");
  EXPECT_EQ(Files::ReadText(Path("a/b/text")).substr(0, 3), "one");
  EXPECT_EQ(Files::ReadLines(Path("a/b/text")), (std::vector<std::string>{"one", "two", "three", "", "five"}));
  Files::Write(Path("a/b/text"), Bytes{0, 1});
  Files::Append(Path("a/b/text"), "x");
  Files::Append(Path("c/log"), "y");
  EXPECT_EQ(Files::ReadBytes(Path("a/b/text")), (Bytes{0, 1, 'x'}));
  EXPECT_EQ(Names(), (std::vector<std::string>{"a", "a/b", "a/b/text", "c", "c/log"}));
  Files::Delete(Path("a"));
  Files::Delete(Path("a"));
  EXPECT_FALSE(Files::Exists(Path("a")));
}

TEST_F(FilesTest, AFileTakesNoMoreMemoryThanItNeeds) {
  constexpr size_t size = 1 << 20;
  Files::Write(Path("picture"), Bytes(size, 1));
  EXPECT_LT(Files::ReadBytes(Path("picture")).capacity(), size + size / 10);
  EXPECT_EQ(Files::ReadBytes("/proc/self/cmdline").back(), 0);  // a file of unknown size
}

TEST_F(FilesTest, AFileWrittenWhileItsFolderIsDeletedRemains) {
  for (int32_t round = 0; round < 50; ++round) {
    for (int32_t i = 0; i < 50; ++i) Files::Append(Path("cache/" + std::to_string(i)), "old");
    std::thread deleter([&] { EXPECT_NO_THROW(Files::Delete(Path("cache"))); });
    while (Files::Exists(Path("cache/0"))) {}
    EXPECT_NO_THROW(Files::Append(Path("cache/0"), "new"));
    deleter.join();
    EXPECT_EQ(Names(), (std::vector<std::string>{"cache", "cache/0"}));
    EXPECT_EQ(Files::ReadText(Path("cache/0")), "new");
  }
}

TEST_F(FilesTest, AnInterruptedWriteLosesNothing) {
  Files::Write(Path("save"), "old");
  {
    FileWriter writer(Path("save"));
    writer.Add("half");
  }
  signal(SIGXFSZ, SIG_IGN);
  rlimit before{}, small{1000, RLIM_INFINITY};
  getrlimit(RLIMIT_FSIZE, &before);
  small.rlim_max = before.rlim_max;
  setrlimit(RLIMIT_FSIZE, &small);  // simulates a full disk
  try {
    Files::Write(Path("save"), std::string(5000, 'x'));
    ADD_FAILURE();
  } catch (const FileError& error) {
    EXPECT_EQ(error.Code, std::errc::file_too_large);
    EXPECT_EQ(error.Subject, Path("save"));
  }
  setrlimit(RLIMIT_FSIZE, &before);
  EXPECT_EQ(Files::ReadText(Path("save")), "old");
  EXPECT_EQ(Names(), std::vector<std::string>{"save"});
}

TEST_F(FilesTest, AFileReplacesAFolderOfTheSameName) {
  Folder.Write("save/left/over", "x");
  Files::Write(Path("save"), "new");
  EXPECT_EQ(Files::ReadText(Path("save")), "new");
  Folder.Write("cache/picture", "x");
  for (const char* nameless : {"cache/", "cache/.", "cache/.."}) {
    EXPECT_THROW(Files::Write(Path(nameless), "new"), FileError) << nameless;
  }
  EXPECT_EQ(Names(), (std::vector<std::string>{"cache", "cache/picture", "save"}));
}

TEST_F(FilesTest, AMissingFileIsAnErrorWithItsPath) {
  try {
    Files::ReadText(Path("none"));
    FAIL();
  } catch (const FileError& error) {
    EXPECT_EQ(error.Code, std::errc::no_such_file_or_directory);
    EXPECT_EQ(error.Subject, Path("none"));
  }
  EXPECT_THROW(Files::ReadBytes(Folder.Path), FileError);
}

TEST_F(FilesTest, FileNamesFromOutsideCannotLeaveTheirFolder) {
  EXPECT_EQ(Files::Inside("/data", "a/./b/../c"), "/data/a/c");
  for (std::string name : {"", ".", "..", "../x", "a/../../x", "/etc/passwd", "a/..", "..//x"}) {
    EXPECT_THROW(Files::Inside("/data", name), ArgumentError) << name;
  }
  EXPECT_THROW(Files::Inside("/data", std::string_view("a\0/../../x", 10)), ArgumentError);
}

TEST(Gzip, PackedDataIsUnpackedAndDamagedDataIsRejected) {
  for (size_t size : {0, 1, 100'000, 3'000'000}) {
    Bytes plain(size);
    for (size_t i = 0; i < size; ++i) plain[i] = uint8_t(i * i >> 3);
    EXPECT_EQ(Gunzip(Gzip(plain)), plain) << size;
  }
  Bytes packed = Gzip(Bytes(100'000, 7));
  EXPECT_THROW(Gunzip(packed, 99'999), FormatError);
  EXPECT_EQ(Gunzip(packed, 100'000).size(), 100'000u);
  Bytes wrongSum = packed;
  wrongSum[packed.size() - 6] ^= 1;
  for (const Bytes& damaged : {Bytes(), Bytes(100, 1), Bytes(packed.begin(), packed.end() - 20), wrongSum}) {
    EXPECT_THROW(Gunzip(damaged), FormatError);
  }
}

// A few kilobytes may unpack to a gigabyte of zeros. The size stored in the last bytes may be wrong.
TEST(Gzip, UnpackingStopsAtTheSizeLimit) {
  Bytes packed = Gzip(Bytes(MaxUnpackedBytes + 1));
  EXPECT_THROW(Gunzip(packed), FormatError);
  std::fill(packed.end() - 4, packed.end(), 0);
  EXPECT_THROW(Gunzip(packed), FormatError);
}

// ---- Archives

struct Entry {
  std::string Name, Content;
  int Kind = AE_IFREG;
};
static void Pack(const std::string& path, const std::vector<Entry>& entries, bool isZip = false) {
  archive* writer = archive_write_new();
  if (isZip) {
    archive_write_set_format_zip(writer);
  } else {
    archive_write_set_format_pax_restricted(writer);
    archive_write_add_filter_gzip(writer);
  }
  ASSERT_EQ(archive_write_open_filename(writer, path.c_str()), ARCHIVE_OK);
  for (const Entry& entry : entries) {
    archive_entry* header = archive_entry_new();
    archive_entry_set_pathname(header, entry.Name.c_str());
    archive_entry_set_filetype(header, unsigned(entry.Kind));
    archive_entry_set_perm(header, 0755);
    if (entry.Kind == AE_IFLNK) {
      archive_entry_set_symlink(header, entry.Content.c_str());
    } else {
      archive_entry_set_size(header, int64_t(entry.Content.size()));
    }
    archive_write_header(writer, header);
    if (entry.Kind == AE_IFREG) archive_write_data(writer, entry.Content.data(), entry.Content.size());
    archive_entry_free(header);
  }
  archive_write_free(writer);
}

TEST_F(FilesTest, UnpackReplacesTheFolder) {
  for (bool isZip : {false, true}) {
    Files::Write(Path("content/old"), "old");
    Pack(Path("new"), {{"./", "", AE_IFDIR}, {"a/b", "text"}, {"ü", ""}, {"a/big", std::string(200'000, 'x')}}, isZip);
    Unpack(Path("new"), Path("content/"));
    EXPECT_EQ(Names("content"), (std::vector<std::string>{"a", "a/b", "a/big", "ü"}));
    EXPECT_EQ(Files::ReadText(Path("content/a/b")), "text");
    EXPECT_EQ(Files::ReadBytes(Path("content/a/big")).size(), 200'000u);
    Files::Delete(Path("content"));
    Unpack(Path("new"), Path("content"));
    EXPECT_TRUE(Files::Exists(Path("content/a/b")));
    Files::Delete(Path("content"));
    EXPECT_EQ(Names(), std::vector<std::string>{"new"});
  }
}

TEST_F(FilesTest, UnsafeOrDamagedArchivesChangeNothing) {
  Files::Write(Path("content/old"), "old");
  auto expectRefused = [&] {
    try {
      Unpack(Path("bad"), Path("content"));
      ADD_FAILURE();
    } catch (const FileError& error) { EXPECT_EQ(error.Subject, Path("bad")) << error.what(); }
    EXPECT_EQ(Names(), (std::vector<std::string>{"bad", "content", "content/old"}));
  };
  for (bool isZip : {false, true}) {
    for (const Entry& entry : std::vector<Entry>{{"../evil", "x"},
                                                 {"/tmp/evil", "x"},
                                                 {"a/../../evil", "x"},
                                                 {"link", "..", AE_IFLNK},
                                                 {"..", "", AE_IFDIR}}) {
      Pack(Path("bad"), {{"good", "x"}, entry}, isZip);
      expectRefused();
    }
  }
  const std::string half(MaxUnpackedBytes / 2 + 1, 0);
  for (bool isZip : {false, true}) {
    Pack(Path("bad"), {{"half", half}, {"another", half}}, isZip);
    expectRefused();
  }
  Pack(Path("bad"), {{"good", std::string(100'000, 'x')}});
  Bytes cut = Files::ReadBytes(Path("bad"));
  cut[cut.size() / 2] ^= 0x55;
  Files::Write(Path("bad"), cut);
  expectRefused();
  Files::Write(Path("bad"), "no archive at all");
  expectRefused();
}
