#pragma once

#include "data_model/results/BookReadingData.h"

namespace RandomPlay {

// Follows what children read to the service, which may have answered anything meanwhile.
class Receipts : public Subscriber {
public:
    Receipts();

    // Once the service is sound again, and time enough has passed: throws when a reading still waits, or
    // counts as taken and is not there.
    void Check() const;

private:
    Records<Model::BookReadingData> mTaken;
};

}  // namespace RandomPlay
