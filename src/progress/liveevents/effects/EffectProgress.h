#pragma once
#include "core/json/JSONRecord.h"

namespace ZoltVrisk::Server {

// The data that one effect of a live event keeps in the save. Converts the data to JSON again only after a change.
template <class Record> class EffectProgress {
public:
    void Read(std::string_view json) { Change() = JSONRecord::Read<Record>(json).value_or(Record()); }
    const std::string& Text() {
        if (m_json.empty()) JSONRecord::WriteInto(m_json, m_record);
        return m_json;
    }

    const Record* operator->() const { return &m_record; }
    Record& Change() {
        m_json.clear();
        return m_record;
    }
    // Returns false if the flag was set already.
    bool Set(bool Record::* flag) { return !(m_record.*flag) && (Change().*flag = true); }

private:
    Record m_record;
    std::string m_json;
};

}
