#pragma once
#include "common/saves/PropertyStore.h"
#include "core/json/JSONRecord.h"

struct StoredRecordText {
    std::string json; // JSON of the last record, kept to reuse its memory
};

// Stores a record in the PropertyStore, as JSON.
template <Described T> void StoreRecord(std::string_view name, const T& record) {
    std::string& json = Shared<StoredRecordText>().json;
    JSONRecord::WriteInto(json, record);
    PropertyStore::Store(name, json);
}
