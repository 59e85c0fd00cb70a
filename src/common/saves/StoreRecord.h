#pragma once
#include "common/saves/PropertyStore.h"
#include "core/json/JSONRecord.h"

struct StoredRecordText {
    std::string json; // of the last record: kept for its memory
};

// A record is stored as its JSON.
template <Described T> void StoreRecord(std::string_view name, const T& record) {
    std::string& json = Shared<StoredRecordText>().json;
    JSONRecord::WriteInto(json, record);
    PropertyStore::Store(name, json);
}
