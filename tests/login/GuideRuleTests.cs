/*
 * Reports a finished step of guide 4 straight to the server, without any screen, and compares the
 * count of one item before and after to show that nothing was paid out.
 */
using Banners.Messages;
using Banners.Server;
using Banners.Tests.Server;

namespace Banners.Tests.Login;

public sealed class GuideRuleTests : RealRealm
{
    private const string Wine = "item_xiaohao_jingyan_1";

    [Fact]
    public async Task A_step_pays_nothing_before_its_guide_is_reached()
    {
        long before = Ask(c => c.Count(Wine));
        var report = new VelkGuideListPB { guides = [new() { index = 4, steps = [new() { step = 1, finished = true }] }] };
        await Client.Send<VelkGuideListPB, VelkGuideStepFinishResp>("GuideStepFinished", report, false);
        Assert.Equal(before, Ask(c => c.Count(Wine)));
    }
}
