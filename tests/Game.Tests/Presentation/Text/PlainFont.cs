using System.Text;

namespace Skelmoor.Tests;

/// <summary>
/// A font in which every letter has an advance of 6 and a cell of 7, including a transparent unit on each side. Lines are 10 high, and V
/// is 2 closer to an A.
/// </summary>
static class PlainFont
{
    const string Letters = "ABCDV?路。:1";

    public static BMFont Create(string name = "Eu.Impact15.bmfont")
    {
        string chars = string.Concat(Letters.Select((letter, at) => $"""
            <char id="{(int)letter}" x="{at * 8}" y="0" width="7" height="9" xoffset="-1" yoffset="1" xadvance="6" page="0" chnl="15"/>
            """));
        var font = new BMFont(name);
        font.Init(BMFont.FontFamily.Impact15, Encoding.UTF8.GetBytes($"""
            <font>
              <info face="plain" size="9" bold="0" italic="0" charset="" unicode="1" stretchH="100" smooth="1" aa="1"
                padding="1,2,3,4" spacing="1,1" outline="1"/>
              <common lineHeight="10" base="8" scaleW="128" scaleH="16" pages="1" packed="0"
                alphaChnl="1" redChnl="0" greenChnl="0" blueChnl="0"/>
              <pages><page id="0" file="plain.page"/></pages>
              <chars count="7">{chars}
                <char id="32" x="0" y="0" width="0" height="0" xoffset="0" yoffset="0" xadvance="3" page="0" chnl="15"/></chars>
              <kernings count="1"><kerning first="65" second="86" amount="-2"/></kernings>
            </font>
            """), size => new byte[size]);

        return font;
    }
}
