/*
 * Checks the pictures and clips in the content folder: that each picture named by tables, or by
 * the list of screen names, exists, that plants are not cut off, that pictures paint something,
 * and that a damaged file does no harm beyond itself. Art and Clips are static. The constructor
 * opens Art on the real content, and the test with broken files moves it to a temporary folder for
 * a while. Most checks gather the failing names and compare them with an empty list, so that one
 * run shows them together.
 */
using System.Xml.Linq;
using Banners.Compiler;
using Banners.Compiler.Output;
using Banners.Engine;

namespace Banners.Tests.Engine;

public class ArtTests
{
    /// <summary>
    /// Runs before each test, so Art is back on the real content even after a test that opened
    /// another folder.
    /// </summary>
    public ArtTests() => Art.Open(Repository.Content);

    /// <summary>Names that screens ask for or build from a number.</summary>
    private const string asked = """
        ui_com_touxiangnew1..24 ui_com_wupinbai0..2 ui_com_wupinlv1 ui_com_wupinlan1 ui_com_wupinzi1 ui_com_wupincheng1 ui_com_wupinhong1
        ui_com_wupinlan1_lw ui_com_wupinzi1_lw ui_com_wupincheng1_lw ui_com_wupincheng1_tz ui_com_duobian1..6 ui_com_yuankuang1..5
        ui_com_jinengshu0..4 ui_com_hgd00..05 ui_com_liezhuan0..7 ui_com_biaozhi1..5 ui_com_vip0..9 ui_com_vip00 ui_com_vip11
        ui_com_paiming1..3 ui_paihangbang_xiao1..3 ui_paihangbang_one ui_paihangbang_two ui_paihangbang_three
        ui_com_baoxiang ui_com_baoxiang1..5 ui_com_baoxiang1_2 ui_com_baoxiang1_3 ui_com_baoxiang2_2 ui_com_baoxiang2_3 ui_com_baoxiang3_2 ui_com_baoxiang3_3
        ui_background_jc ui_background_jg ui_background_jh ui_background_main1_audit ui_background_tyjy ui_background_ws ui_background_xf
        ui_background_zlzy_xiaoguan01..02 ui_ccjj_caochuan01..04 ui_dysj_yanxi01..04 ui_chongzhi_shuangbei1 ui_chongzhi_tujian2
        ui_com_anniu1..4 ui_com_anniu8 ui_com_anniu12 ui_com_anniu14 ui_com_anniu15 ui_com_btn1 ui_com_btn2 ui_com_btn9 ui_com_btn10
        ui_com_cailiao77 ui_com_cuilianchenggong ui_com_gongxian ui_com_gongxiwancheng ui_com_guanqia1..2 ui_com_hongbao ui_com_hou1 ui_com_jiahao
        ui_com_jianghun1 ui_com_jiangling01 ui_com_jiaohuanduiwu ui_com_jiasu02 ui_com_jindutiao02..03 ui_com_jingyanyaoshui1 ui_com_jsj01..04
        ui_com_jungong ui_com_kaishiduanzao ui_com_lingjiang1..2 ui_com_lingpaiyanjiu ui_com_qian1 ui_com_qianwang ui_com_qun1 ui_com_qxzl_cheng01..04
        ui_com_rongyu1 ui_com_shengwang1 ui_com_shiqin ui_com_shu1 ui_com_suo ui_com_suo1 ui_com_wangzhe0 ui_com_wei1 ui_com_wu1 ui_com_yinbi1
        ui_com_yinjiu ui_com_yuanbao ui_com_ziti_gjz ui_com_ziti_zdzd ui_dl_tishi01..04 ui_gjhb_huawen1 ui_head_npc132 ui_head_npc54
        ui_hy_lingqu ui_hy_lingqu_01 ui_hy_qiecuo ui_hy_zengsong ui_hy_zengsong_01 ui_jc_fudi ui_jc_jiuguan ui_jc_kuang1 ui_jc_suo1..2
        ui_jl_yilingqu ui_jt_shengli ui_jt_shibai ui_jt_touxiangkuang2..3 ui_main_chigua ui_main_shiqin ui_main_yinbi ui_main_yuanbao
        ui_qrmb_yiguoqi ui_yj_lingjiangli ui_yj_xinyoujian ui_zd_btn01..02 ui_zd_guaji ui_zd_jindutiao02 ui_zd_zidong
        ui_zlzy_dizuo1..2 ui_zlzy_jiahao ui_zlzy_shangsheng ui_zlzy_tangan ui_zlzy_xiajiang main1 tex_fx_ui_dljm1
        """;

    /// <summary>
    /// Spells out a range: "ui_com_hgd00..05" gives ui_com_hgd00 to ui_com_hgd05, and a name
    /// without dots gives itself. The digits right before the dots are the first number, and its
    /// length sets the padding, so "1..24" runs from 1 to 24 without zeros in front.
    /// </summary>
    private static IEnumerable<string> Numbered(string name)
    {
        int dots = name.IndexOf("..");
        if (dots < 0)
            return [name];
        // The name is cut after its last character that is not a digit. What lies between there
        // and the dots is the first number.
        string last = name[(dots + 2)..],
            start = name[..dots].TrimEnd("0123456789".ToCharArray());
        string first = name[start.Length..dots];
        // Range takes a count, not an end, so 1 is added to include the last number.
        return Enumerable
            .Range(int.Parse(first), int.Parse(last) - int.Parse(first) + 1)
            .Select(n => start + n.ToString().PadLeft(first.Length, '0'));
    }

    [Fact]
    public void Every_picture_that_screens_and_tables_name_exists()
    {
        // Sprites are told by their kind and textures by the start of their name. The place goes
        // along so that a failure says which entry asks for the missing picture.
        var tables = AssetNames
            .Collect(Content.Read(Repository.Content, new Faults()))
            .All.Where(a => a.Kind == "sprite" || a.Name.StartsWith("tex_"))
            .Select(a => (a.Name, a.Place));
        // A null separator splits at any white space, line breaks included.
        var screens = asked.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).SelectMany(Numbered);
        Assert.Equal([], tables.Concat(screens.Select(name => (name, "a screen"))).Where(picture => !Art.Has(picture.Item1)));
    }

    // Walls and fences do, for the next in their row.
    [Fact]
    public void No_plant_on_a_field_is_cut_off_at_its_sides()
    {
        // Collects the plants that the scenes really use, each once, however many scenes show it.
        var plants = Directory
            .GetFiles(Path.Combine(Repository.Content, "scenes"), "*.xml")
            .SelectMany(file => XDocument.Load(file).Descendants("cutout"))
            .Select(cutout => cutout.Attribute("of")!.Value)
            .Where(name => name.StartsWith("plant_"))
            .Distinct()
            .ToArray();
        // If no plant were found, the check below would pass without having looked at anything.
        Assert.NotEmpty(plants);
        Assert.Equal([], plants.Where(Art.SpillsAside));
    }

    // A player whose disk has damaged one file still gets his game, and one line that names the file.
    [Fact]
    public void A_broken_file_costs_only_what_it_describes()
    {
        var errors = new List<string>();
        void Hear(Log.Level level, string text) => errors.Add(text);
        // Pictures are read from the look folder and clips from the folder above it, so each kind
        // gets its own broken file.
        string folder = Directory.CreateTempSubdirectory("banners").FullName,
            look = Directory.CreateDirectory(Path.Combine(folder, "look")).FullName;
        File.WriteAllText(Path.Combine(look, "good.xml"), "<look><skin name=\"good\"><box fill=\"ff0000\"/></skin></look>");
        // Breaks off inside a tag, so it can't be parsed, while good.xml beside it must still
        // load.
        File.WriteAllText(Path.Combine(look, "bad.xml"), "<look>\n<skin name=\"bad\"\n");
        File.WriteAllText(Path.Combine(folder, "bad.txt"), "clip a\n  nobody knows");
        // Listens from before loading until after both lookups, so that a fault reported at either
        // stage is heard.
        Log.Written += Hear;
        Art.Open(folder);
        Clips.Load(folder);
        Assert.True(Art.Has("good"));
        Assert.Null(Clips.Find("a"));
        Log.Written -= Hear;
        // Cuts each message after its first closing bracket, leaving file and line, since the
        // wording may vary. The whole list is compared, so a third message or another order fails
        // too.
        Assert.Equal(["bad.xml(2)", "bad.txt(1)"], errors.Select(e => e[..(e.IndexOf(')') + 1)]));
        Directory.Delete(folder, true);
        // Clips are shared with other tests. Art needs no such step here, as the constructor opens
        // it again.
        Clips.Forget();
    }

    [Fact]
    public void Everything_paints_at_any_scale()
    {
        // Names with a brace are not painted as they stand. The full names put together below take
        // their place.
        var single = Art.Names.Where(n => !n.Contains('{'));
        // Each shape without an underscore gets an icon, each figure a head and a bust, and the
        // fixed names add one example of other kinds.
        var families = Art
            .Shapes.Where(s => !s.Contains('_'))
            .Select(s => $"icon_{s}_4")
            .Concat(Art.Figures.SelectMany(f => new[] { $"head_{f}", $"bust_{f}" }))
            .Concat([
                "emblem_将_red",
                "entry_stall_teal",
                "docked_fan_blue",
                "offer_horse_red",
                "slot_0",
                "frame_5",
                "btn_blue_down",
                "bar_fill_red",
                "head_zhaoyun_grey",
            ]);
        var empty = new List<string>();
        foreach (string name in single.Concat(families))
        {
            // These pictures are painted at 0.3 alone, the others at three scales.
            bool landscape =
                name.StartsWith("bg_") || name.StartsWith("tex_") || name.StartsWith("ui_background") || name == "main1";
            // A veil of stars is mostly clear.
            float least = name == "night_stars" ? 0.002f : 0.02f;
            // Has is asked before Coverage, so a missing name ends up in the list just like one
            // that leaves less than the least share painted.
            foreach (float scale in landscape ? new[] { 0.3f } : [0.75f, 1, 2.2f])
                if (!Art.Has(name) || Art.Coverage(name, scale) < least)
                    empty.Add($"{name} at {scale}");
        }
        Assert.Equal([], empty);
    }
}
