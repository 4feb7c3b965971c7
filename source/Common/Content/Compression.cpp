/*
 * Compresses single blocks of bytes with gzip and whole folders as zip archives. Folders go
 * through PackFolder and UnpackBetween, which first build the result under a temporary name and
 * then rename it into place, so an error while packing or unpacking leaves the target as it was.
 * The two compressors differ only in the flags they pass.
 */
#include "source/Common/Content/Compression.h"

#include <filesystem>

#include "engine/core/Error.h"
#include "engine/files/Files.h"

namespace fs = std::filesystem;

namespace Quib {

Engine::Bytes DefaultCompressionManager::Decompress(const Engine::Bytes& bytes) {
  try {
    return Engine::Gunzip(bytes);
  } catch (const Engine::FormatError& error) {
    // Keeps the error type, so callers that catch FormatError still work. Other errors pass
    // unchanged.
    throw Engine::FormatError(std::string("Invalid file: ") + error.what());
  }
}
Engine::Bytes DefaultCompressionManager::Compress(const Engine::Bytes& bytes) { return Engine::Gzip(bytes); }

// ---- Folders

static std::vector<std::string> FilesBelow(const std::string& folder) {
  std::vector<std::string> names;
  for (const auto& entry : fs::recursive_directory_iterator(folder)) {
    if (entry.is_regular_file()) names.push_back(entry.path().lexically_relative(folder).string());
  }
  // Sorted so that the order of files in an archive doesn't depend on how the directory is listed.
  std::sort(names.begin(), names.end());
  return names;
}

static void PackFolder(const std::string& folder, const std::string& archive, bool hasSubfolders) {
  std::vector<std::pair<std::string, Engine::Bytes>> files;
  for (const std::string& name : FilesBelow(folder)) {
    // Without subfolders "a/x.txt" is packed as "x.txt", so file names have to differ across the
    // whole folder.
    files.emplace_back(hasSubfolders ? name : fs::path(name).filename().string(),
                       Engine::Files::ReadBytes(folder + "/" + name));
  }
  const std::string fresh = archive + ".packed.zip";  // by this ending it becomes a zip archive
  Engine::PackFiles(fresh, files);
  fs::rename(fresh, archive);
}

static void UnpackBetween(const Engine::Bytes& archive, const std::string& folder, bool hasBackslashes) {
  // Removes the temporary folder on every way out, also after an exception. The error code keeps
  // remove_all from throwing in the destructor, which would end the program.
  struct Fresh {
    std::string Folder;
    ~Fresh() {
      std::error_code ignored;
      fs::remove_all(Folder, ignored);
    }
  } fresh{folder + ".unpacked"};
  Engine::Unpack(archive, fresh.Folder);
  std::vector<std::pair<std::string, std::string>> moves;
  for (const std::string& name : FilesBelow(fresh.Folder)) {
    std::string target = name;
    // Has to happen before Inside, so that the path being checked is the one used for the move.
    if (hasBackslashes) std::replace(target.begin(), target.end(), '\\', '/');
    moves.emplace_back(fresh.Folder + "/" + name, Engine::Files::Inside(folder, target));
  }
  // Begins only when all targets have been checked, so one bad name stops the archive before any
  // file is moved.
  for (const auto& [from, to] : moves) {
    fs::create_directories(fs::path(to).parent_path());
    fs::rename(from, to);
  }
}

void ZipFileCompressor::CompressDirectory(const std::string& directoryPath, const std::string& compressedFilePath) {
  PackFolder(directoryPath, compressedFilePath, false);
}
void ZipFileCompressor::DecompressToDirectory(const std::string& compressedFilePath, const std::string& directoryPath) {
  // Calls the virtual overload for bytes, so a FastZipFileCompressor uses its own treatment of
  // backslashes here too.
  DecompressToDirectory(Engine::Files::ReadBytes(compressedFilePath), directoryPath);
}
void ZipFileCompressor::DecompressToDirectory(const Engine::Bytes& compressedFile, const std::string& directoryPath) {
  UnpackBetween(compressedFile, directoryPath, false);
}

void FastZipFileCompressor::CompressDirectory(const std::string& directoryPath, const std::string& compressedFilePath) {
  PackFolder(directoryPath, compressedFilePath, true);
}
void FastZipFileCompressor::DecompressToDirectory(const Engine::Bytes& compressedFile,
                                                  const std::string& directoryPath) {
  UnpackBetween(compressedFile, directoryPath, true);
}

}  // namespace Quib
