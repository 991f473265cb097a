#pragma once

#include "http/Call.h"

// What request bodies must look like, from data/shapes.json.
class Shapes {
public:
    explicit Shapes(Json shapes);

    // Refuses members that are missing, unknown or of another kind.
    void Check(const Json& body, const std::string& shape) const { CheckValue(body, shape, "body"); }

private:
    void CheckValue(const Json& value, const Json& shape, const std::string& place) const;
    void CheckMembers(const Json& value, const Json& members, const std::string& place) const;

    Json mShapes;
};
