namespace Quorlane.Tests;

static class RecordSizes
{
    public const string All = """
        KorvoHintBalloonViewParameter 2338A35D 33
        KorvoRemotePanelParameter 066D90C9 4
        KorvoXStringTag 2DA40DAF 54
        dg.terrain C87653B1 18
        dg.xclass ED4B199F 22
        """;
}
