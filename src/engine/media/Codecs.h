#pragma once

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

// FFmpeg's containers and decoders bring some eighty libraries along, which only films and rare kinds of
// sound need. So they are not linked, but loaded when first asked for.
struct Codecs {
    static void* Find(const char* name);  // throws when FFmpeg is not installed

#define FUNCTION(name) decltype(&::name) name = reinterpret_cast<decltype(&::name)>(Find(#name))
    FUNCTION(av_find_best_stream);
    FUNCTION(av_guess_frame_rate);
    FUNCTION(av_packet_alloc);
    FUNCTION(av_packet_free);
    FUNCTION(av_packet_unref);
    FUNCTION(av_read_frame);
    FUNCTION(av_seek_frame);
    FUNCTION(av_stream_get_side_data);
    FUNCTION(avcodec_alloc_context3);
    FUNCTION(avcodec_flush_buffers);
    FUNCTION(avcodec_free_context);
    FUNCTION(avcodec_open2);
    FUNCTION(avcodec_parameters_to_context);
    FUNCTION(avcodec_receive_frame);
    FUNCTION(avcodec_send_packet);
    FUNCTION(avformat_alloc_context);
    FUNCTION(avformat_close_input);
    FUNCTION(avformat_find_stream_info);
    FUNCTION(avformat_open_input);
    FUNCTION(avio_alloc_context);
    FUNCTION(avio_context_free);
#undef FUNCTION
};

const Codecs& GetCodecs();  // on any thread
