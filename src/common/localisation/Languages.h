#pragma once
#include "engine/base/Enumeration.h"

// The languages. Each value is the hash of the name. The names are used in saves, and to name the text files.
ENUMERATION(Languages, EnglishUS = -1884417163, EnglishUK = -1664971997, EnglishAus = -1611167804, French = -1603078617,
            FrenchCanadian = -1002136288, Italian = -1761384406, German = -1389135656, Spanish = -190647087,
            ChineseSimplified = -1090567719, ChineseTraditional = 1392694936, Japanese = 861610717,
            Korean = -1638731334, Russian = 735899792, Turkish = 1901479564, Arabic = 1446156718,
            PortugueseBrazil = 186665011, Dutch = -1600431373, Afrikaans = 1119569783, BosnianLatin = -578010952,
            Bulgarian = 1719143143, Catalan = 1019848328, Croatian = 1362815023, Czech = 1463574514,
            Danish = 1383479723, Estonian = -660139554, Filipino = -1256543202, Finnish = 1741521722,
            Greek = -1470421023, HaitianCreole = 1684163578, Hebrew = 453055515, Hindi = 1448337186,
            HmongDaw = 831081581, Hungarian = 1690931536, Indonesian = 212472324, Latvian = 25459628,
            Lithuanian = 152854774, Malay = 943933682, Maltese = -1151978257, Norwegian = -884526987,
            Persia = -46247144, Polish = -553119796, QueretaroOtomi = 1601472402, Romanian = -1790037404,
            SerbianCyrillic = 1856462354, SerbianLatin = -1587011195, Slovak = -99717768, Slovenian = -1474628719,
            Swedish = 1939505869, Thai = 37741342, Ukrainian = 217030958, Urdu = -1035728169, Vietnamese = -1268270255,
            Welsh = -1892351833, YucatecMaya = 793156065)

namespace EnumExtentions {

// Returns the name of the language. For a number that stands for no language, returns its bits, such as "0x00000005".
std::string GetString(Languages language);

}
