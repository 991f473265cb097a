/*
 * Reads, replaces, lists and removes files through POSIX handles and the standard filesystem
 * library. A write goes to a draft beside the target, is forced to disk and closed, then renamed
 * over the target, after which the folder is synced; a lock picked by path spans these steps. One
 * handle on /dev/null is held in reserve for the whole process: opening a file to be created may
 * use it up, and closing a file tries to fill it again.
 */
#include "base/Files.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include <array>
#include <atomic>
#include <cerrno>
#include <filesystem>
#include <mutex>
#include <system_error>

#include "base/Logging.h"

namespace {

namespace fs = std::filesystem;

// The answer is false in every case, so that callers can log and report failure in one expression,
// as in `!error || Fail(...)`.
bool Fail(std::string_view task, const std::string& path, const std::error_code& error) {
    LogError("can't " + std::string(task) + " " + path + ": " + error.message());
    return false;
}

std::error_code LastError() { return {errno, std::generic_category()}; }

// Kept open, and given up for a file that must be written when the program may open no further one.
class SpareHandle {
public:
    SpareHandle() { Take(); }

    void Take() {
        if (mHandle >= 0) return;
        int none = -1;
        const int handle = ::open("/dev/null", O_RDONLY | O_CLOEXEC);
        // Another thread may have filled the place since the check above; the exchange then fails,
        // and the surplus handle is closed so that it doesn't leak.
        if (handle >= 0 && !mHandle.compare_exchange_strong(none, handle)) ::close(handle);
    }

    bool GiveUp() {
        // The exchange hands the handle to one thread only, so two threads short of handles can't
        // both close it.
        const int handle = mHandle.exchange(-1);
        return handle >= 0 && ::close(handle) == 0;
    }

private:
    std::atomic<int> mHandle = -1;
} spareHandle;

int Open(const std::string& path, int flags) {
    const auto open = [&] { return ::open(path.c_str(), flags | O_CLOEXEC, 0666); };
    const int handle = open();
    // EMFILE means that this process has reached its own limit of handles. Only opens that may
    // create a file use up the reserve; plain reads just fail.
    const bool isRefused = handle < 0 && errno == EMFILE && (flags & O_CREAT);
    return isRefused && spareHandle.GiveUp() ? open() : handle;
}

class File {
public:
    File(const std::string& path, int flags) : mHandle(Open(path, flags)) {}
    ~File() { Close(); }
    File(const File&) = delete;

    explicit operator bool() const { return mHandle >= 0; }

    bool Read(std::string& content) {
        struct stat facts {};
        if (::fstat(mHandle, &facts) != 0) return false;
        // One byte of room more than the file had tells whether it has grown.
        content.resize(static_cast<std::size_t>(facts.st_size) + 1);
        std::size_t length = 0;
        while (true) {
            // The buffer is never empty, so doubling makes room. A file of 10 bytes gets 11: the
            // first read brings 10, the second finds the end with one byte to spare. Had it grown
            // to fill all 11, the buffer would become 22 and reading go on.
            if (length == content.size()) content.resize(length * 2);
            const ssize_t count = ::read(mHandle, content.data() + length, content.size() - length);
            if (count < 0 && errno == EINTR) continue;
            if (count < 0) return false;
            if (count == 0) break;
            length += static_cast<std::size_t>(count);
        }
        content.resize(length);
        return true;
    }

    bool Write(std::string_view content) {
        while (!content.empty()) {
            // The system may take fewer bytes than offered, so the loop drops what was taken and
            // offers the rest. An interrupted call takes nothing and is repeated.
            const ssize_t count = ::write(mHandle, content.data(), content.size());
            if (count < 0 && errno != EINTR) return false;
            if (count > 0) content.remove_prefix(static_cast<std::size_t>(count));
        }
        return ::fsync(mHandle) == 0;
    }

    bool Close() {
        if (mHandle < 0) return true;
        // The member is cleared before the result is known, so the destructor doesn't close the
        // same number again, which could by then belong to another file.
        const bool isClosed = ::close(std::exchange(mHandle, -1)) == 0;
        // The slot just freed lets the reserve be filled again if it was given up.
        spareHandle.Take();
        return isClosed;
    }

private:
    int mHandle;
};

// Two threads that write the same file take turns, since both use the same place beside it.
std::mutex& LockFor(const std::string& path) {
    // A path always gets the same lock, while unrelated paths may share one of the 16 and merely
    // wait for each other.
    static std::array<std::mutex, 16> locks;
    return locks[std::hash<std::string>()(path) % locks.size()];
}

}  // namespace

bool Files::Exists(const std::string& path) {
    std::error_code error;
    return fs::exists(path, error);
}

std::string Files::JoinInside(const std::string& folder, const std::string& path) {
    const std::filesystem::path inner = std::filesystem::path(path).lexically_normal();
    // Normalizing moves any ".." that remains to the front, so looking at the first part is
    // enough: "a/../b" becomes "b" and passes, "a/../../b" becomes "../b" and is refused. An
    // absolute path must be refused too, since `/` would drop the folder and keep only that path.
    if (inner.empty() || inner.is_absolute() || *inner.begin() == "..") return "";
    return (std::filesystem::path(folder) / inner).string();
}

bool Files::IsFolder(const std::string& path) {
    std::error_code error;
    return fs::is_directory(path, error);
}

std::optional<std::string> Files::Read(const std::string& path) {
    File file(path, O_RDONLY);
    std::string content;
    if (file && file.Read(content)) return content;
    if (errno != ENOENT) Fail("read", path, LastError());
    return {};
}

bool Files::Write(const std::string& path, std::string_view content) {
    const fs::path folder = fs::path(path).parent_path();
    if (!folder.empty() && !CreateFolder(folder)) return false;
    std::lock_guard lock(LockFor(path));
    const std::string draft = path + ".new";
    File file(draft, O_WRONLY | O_CREAT | O_TRUNC);
    // The order matters: the draft must be on the disk and closed without error before it takes
    // the target's name, or a power cut could leave the name on incomplete content.
    if (file && file.Write(content) && file.Close() && std::rename(draft.c_str(), path.c_str()) == 0) {
        // Else the old file is there after a power cut. Not every kind of drive can do it.
        Sync(folder.empty() ? "." : folder.string());
        return true;
    }
    // Taken before the draft is removed, since that call may overwrite errno.
    const std::error_code error = LastError();
    ::unlink(draft.c_str());
    return Fail("write", path, error);
}

bool Files::Move(const std::string& from, const std::string& to) {
    if (auto folder = fs::path(to).parent_path(); !folder.empty() && !CreateFolder(folder)) return false;
    return std::rename(from.c_str(), to.c_str()) == 0 || Fail("write", to, LastError());
}

bool Files::Sync(const std::string& path) {
    File file(path, O_RDONLY);
    // Writing nothing skips the loop and leaves only the fsync. A handle opened for reading is
    // enough for that, which lets folders be synced as well.
    return file && file.Write("");
}

std::vector<std::string> Files::List(const std::string& folder) {
    std::vector<std::string> names;
    std::error_code error;
    // An error while walking ends the loop and isn't logged; the names found until then are
    // returned.
    for (fs::directory_iterator entry(folder, error), end; !error && entry != end; entry.increment(error)) {
        names.push_back(entry->path().filename());
    }
    std::sort(names.begin(), names.end());
    return names;
}

bool Files::CreateFolder(const std::string& folder) {
    std::error_code error;
    fs::create_directories(folder, error);
    // The error decides, not the result of the call, which is also false when the folder was there
    // already.
    return !error || Fail("create", folder, error);
}

bool Files::Remove(const std::string& path) {
    std::error_code error;
    fs::remove_all(path, error);
    return !error || Fail("remove", path, error);
}
