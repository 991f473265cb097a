#pragma once

#include "api/endpoints/Endpoint.h"
#include "data_model/results/BookReadingData.h"

// Tells the server what a child has read.
class ReadBookEndpoint : public IMultipleSendEndpoint<Model::BookReadingData> {
public:
    void SendData(Callback callback, ErrorMessage errorCallback,
                  const std::vector<std::shared_ptr<Model::BookReadingData>>& records,
                  const std::string& userId) override;
};
