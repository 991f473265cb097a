// Stands in front of the C library's allocator, for the sake of pictures, most of whose memory is allocated
// by the decoders and the graphics driver. The address sanitizer brings an allocator of its own.
#ifndef __SANITIZE_ADDRESS__

#include <malloc.h>
#include <sys/mman.h>

#include <cerrno>
#include <cstdint>
#include <cstdlib>

extern "C" void* __libc_malloc(std::size_t size);

namespace {

constexpr std::size_t smallPage = 4 << 10;
constexpr std::size_t hugePage = 2 << 20;
constexpr std::size_t mostWaste = hugePage / 4;  // of a last page that the block doesn't fill

bool WantsHugePages(std::size_t size) { return size >= hugePage - mostWaste && size < SIZE_MAX / 2; }

// Every small page of fresh memory costs a fault, and those take longer than decoding and drawing a picture.
// The library's own switch for huge pages can only be set in the environment.
void* AllocateHuge(std::size_t size) {
    const std::size_t inHugePages = (size + mostWaste) / hugePage * hugePage;
    void* block = memalign(hugePage, size > inHugePages ? size : inHugePages);
    // Only a block with a mapping of its own ends with a page. In the heap, the advice would outlast it.
    if (block && malloc_usable_size(block) % smallPage == 0) madvise(block, inHugePages, MADV_HUGEPAGE);
    return block;
}

// The library would look for a place with room to spare for the alignment, and so never use that of a freed
// texture for the next of the same size: scrolling through covers would take more and more memory.
void* AllocateAligned(std::size_t alignment, std::size_t size) {
    void* block = __libc_malloc(size);
    if (reinterpret_cast<std::uintptr_t>(block) % alignment == 0) return block;
    std::free(block);
    return memalign(alignment, size);
}

}  // namespace

extern "C" void* malloc(std::size_t size) noexcept {
    return WantsHugePages(size) ? AllocateHuge(size) : __libc_malloc(size);
}

extern "C" int posix_memalign(void** block, std::size_t alignment, std::size_t size) noexcept {
    if (alignment < sizeof(void*) || (alignment & (alignment - 1)) != 0) return EINVAL;
    void* found =
        WantsHugePages(size) && alignment <= hugePage ? AllocateHuge(size) : AllocateAligned(alignment, size);
    if (!found) return ENOMEM;
    *block = found;
    return 0;
}

#endif
