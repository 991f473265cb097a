#pragma once

#include "data_model/Record.h"

// A queue of records that the program makes and the server gets.
template <class T>
class IDataSender {
public:
    virtual ~IDataSender() = default;

    // Queues the record, and sends the queue at once unless told otherwise.
    virtual void SendData(std::shared_ptr<T> data, bool requireSend = true) = 0;

    // What the server took but doesn't count yet, and then what it has not taken yet: the earliest first.
    virtual Records<T> GetNotSent() const = 0;
    virtual Records<T> GetQueued() const = 0;  // only the second of the two
    // The server's data of this user counts what it took.
    virtual void ForgetTaken(const std::string& userId) = 0;
};
