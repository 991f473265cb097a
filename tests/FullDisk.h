#pragma once

#include <sys/resource.h>

#include <csignal>

// While it lives, no file of this process and of those that it starts grows beyond a size: the write fails
// halfway, as on a full disk.
class FullDisk {
public:
    explicit FullDisk(rlim_t largestFile) {
        getrlimit(RLIMIT_FSIZE, &mOldLimit);
        const rlimit limit{largestFile, mOldLimit.rlim_max};
        setrlimit(RLIMIT_FSIZE, &limit);
    }
    ~FullDisk() {
        setrlimit(RLIMIT_FSIZE, &mOldLimit);
        std::signal(SIGXFSZ, mOldHandler);
    }
    FullDisk(const FullDisk&) = delete;

private:
    void (*const mOldHandler)(int) = std::signal(SIGXFSZ, SIG_IGN);
    rlimit mOldLimit{};
};
