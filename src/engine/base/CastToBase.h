#pragma once

#include <typeinfo>

// Whether `base` is `type` or one of its public bases; if so, `object` (which may be null) is moved to that
// part. The language has no cast between types that are only known at run time, but libstdc++ needs one to
// match exceptions with their handlers.
inline bool CastToBase(const std::type_info& type, const std::type_info& base, void*& object) {
    return type == base || base.__do_catch(&type, &object, 1);
}
